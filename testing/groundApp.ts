import { identity } from 'platform/identity';
import { DummyActions, DummySelectors, DummySubscriptionActions } from 'shared/core/modules/dummy';
import { getStore } from 'shared/core/runtime/store';
import { injectSharedRedux } from 'shared/core/start';

/** The app without its screens, in the hands of somebody who looks at the sample entities. */

injectSharedRedux();
const { dispatch, getState } = getStore<Parameters<typeof DummySelectors.selectAll>[0]>();

export const signIn = (customToken: string) => identity.signInWithCustomToken(customToken);
export const follow = () => void dispatch(DummySubscriptionActions.subscribe());

/** Gives the id under which this phone knows the new one from now on. */
export function create(name: string): string {
  const action = DummyActions.create({ name });
  dispatch(action);
  return action.payload.ids[0] ?? '';
}
export const rename = (id: string, name: string) => void dispatch(DummyActions.rename({ id, name }));
export const getNames = () =>
  DummySelectors.selectAllArray(getState())
    .map(({ name }) => name)
    .sort();
