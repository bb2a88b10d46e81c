/*
 * Builds all that a test needs to show and fill in a record's details: users, a store with its
 * state already loaded, the providers, and a form around useModularDetails. A test makes a store,
 * takes the values and updateRecord from useRecord, and passes both to TestForm. A change in an
 * editor then goes through updateRecord into the state of useRecord, and comes back to the form as
 * new recordProperties.
 */
import { configureStore } from '@reduxjs/toolkit';
import { type ReactNode, useCallback, useMemo, useState } from 'react';
import { ScrollView } from 'react-native';
import { Provider } from 'react-redux';
import type { RoleId } from 'shared/core/domain/pool';
import type { ModularRecordProperties } from 'shared/core/domain/record';
import type { UserPoolRole } from 'shared/core/domain/roles';
import { type SchemaSection, ZSchemaUtils } from 'shared/core/domain/schema';
import type { User } from 'shared/core/domain/user';
import { ActorContext, actorReducer } from 'shared/core/modules/actor';
import { appReducers } from 'shared/core/modules/app';
import { draftReducer } from 'shared/core/modules/draft';
import { modularFolderReducers } from 'shared/core/modules/modularFolder';
import { poolReducers } from 'shared/core/modules/pool';
import { roomReducers } from 'shared/core/modules/room';
import { userReducers } from 'shared/core/modules/user';
import { PortalHost, PortalProvider } from 'shared/uiKit';
import { type ModularDetailsParameters, type ModularRecordChange, useModularDetails } from './builder';
import {
  ModularDisplayExtendedRequirementsProvider,
  ModularDisplayRequirementsProvider,
  useDefaultModularColumnContext,
} from './context';

/** For tests: a record that is filled in on a phone of its own. */

const poolId = 'pool';
const joinedAt = new Date('2024-05-01T08:00:00Z');

/**
 * An outsider can't be made here, as everybody gets a membership in the test pool. For one, build
 * a user whose pools lack that id.
 */
export const makeMember = (username: string, role: Exclude<UserPoolRole, 'outsider'> = 'standard'): User => ({
  username,
  pools: { [poolId]: { role, joinedAt } },
});

const colleagues = { ada: makeMember('Ada Lovelace', 'owner'), bob: makeMember('Bob Singh') };

type People = Readonly<Record<string, User>>;

/** Ada is signed in. */
export function makeFormStore(users: People = colleagues, roles: readonly RoleId[] = ['own']) {
  // No reducer is expected to know this action, so calling one with undefined and this gives its
  // initial state.
  const start = { type: 'start' };
  // The actor stays ada whatever users are passed, so a test with its own people should include
  // her if her name or role matters.
  const actor = { userId: 'ada', claims: { support: false, pools: { [poolId]: { roles } } } };
  // The same pool id stands in the claims, the current location and the memberships. They have to
  // agree, or the users would count as strangers to the pool.
  const pool = {
    id: poolId,
    name: 'Site',
    creatorId: 'ada',
    timeZone: 'Europe/Paris',
    companyInfos: {},
    acquisitionInfos: {},
  };
  // Each preloaded part starts from its reducer's initial state and replaces just what the form
  // needs. The users go in twice: once as known users, once as those of the pool.
  return configureStore({
    reducer: {
      actor: actorReducer,
      app: appReducers,
      draft: draftReducer,
      modularFolders: modularFolderReducers,
      pool: poolReducers,
      room: roomReducers,
      user: userReducers,
    },
    preloadedState: {
      actor: { ...actorReducer(undefined, start), value: actor },
      pool: {
        ...poolReducers(undefined, start),
        currentLocation: { poolId, roleType: 'internal' as const },
        pools: { [poolId]: pool },
      },
      user: {
        ...userReducers(undefined, start),
        userAuth: { uid: 'ada', email: null, phoneNumber: null },
        users,
        poolUsers: { [poolId]: users },
      },
    },
    // The state holds Date objects, such as joinedAt, which the serializable check would report.
    middleware: (getDefault) => getDefault({ serializableCheck: false, immutableCheck: false }),
  });
}

type FormStore = ReturnType<typeof makeFormStore>;

type FormProps = {
  id?: string;
  schemaName?: string;
  rootSection: SchemaSection;
  recordProperties: ModularRecordProperties;
  updateRecord: (change: ModularRecordChange) => void;
  disabled?: boolean;
  userRole?: UserPoolRole;
} & Partial<Pick<ModularDetailsParameters, 'keepLostValue' | 'updateRecordSignature' | 'attachmentContext'>>;

/**
 * These stand outside the component so that they stay the same from one render to the next.
 */
const editorContext = {};
const ignoreSignature = () => {};

function Form({ id = 'record', schemaName, rootSection, userRole, ...details }: FormProps) {
  const columns = useMemo(() => ZSchemaUtils.orderedColumns(rootSection), [rootSection]);
  // The locks depend on the role, so the same section can be locked in one test and open in
  // another by userRole alone.
  const lockLookup = useMemo(
    () => ZSchemaUtils.computeSchemaLockLookup(rootSection, userRole),
    [rootSection, userRole],
  );
  // The order matters: a test may replace updateRecordSignature through its details, but what
  // comes after the spread, such as the test id, is fixed.
  const { ModularDetailsContextProvider, modularDetailsElements, scrollViewProps, topElement } = useModularDetails({
    updateRecordSignature: ignoreSignature,
    ...details,
    id,
    testId: 'form',
    rootSection,
    editorContext,
    columnsContext: useDefaultModularColumnContext(lockLookup, columns, schemaName),
  });
  // The provider that the hook returns has to surround the elements, since the sections read their
  // state from it. With "handled", a tap on a button counts even while the keyboard is open.
  return (
    <ModularDetailsContextProvider>
      {topElement}
      <ScrollView {...scrollViewProps} keyboardShouldPersistTaps="handled">
        {modularDetailsElements}
      </ScrollView>
    </ModularDetailsContextProvider>
  );
}

/** What stands around the details on every screen. */
export const FormFrame = ({ store, children }: { store: FormStore; children: ReactNode }) => (
  <Provider store={store}>
    <ActorContext value={store.getState().actor.value}>
      <PortalProvider>
        <ModularDisplayRequirementsProvider>
          <ModularDisplayExtendedRequirementsProvider recordType="modularFolder">
            {children}
          </ModularDisplayExtendedRequirementsProvider>
        </ModularDisplayRequirementsProvider>
        <PortalHost />
      </PortalProvider>
    </ActorContext>
  </Provider>
);

/**
 * The store comes from the test, which can thus dispatch to it or read it while the form is shown.
 * Make it once per test, not on each render, or the state starts over.
 */
export const TestForm = ({ store, ...form }: FormProps & { store: FormStore }) => (
  <FormFrame store={store}>
    <Form {...form} />
  </FormFrame>
);

/** The values of a record, as its room would see them at once. */
export function useRecord(initial: ModularRecordProperties = {}) {
  // The initial values count on the first render only. Later changes go through updateRecord or
  // setProperties.
  const [recordProperties, setProperties] = useState(initial);
  // Builds on the latest values, so two changes in a row are both kept. The column's type is
  // stored beside the value, and a cleared column keeps its entry with an undefined value.
  const updateRecord = useCallback(
    ({ column, value }: ModularRecordChange) =>
      setProperties((before) => ({
        ...before,
        [column.key]: { columnType: column.type, value } as ModularRecordProperties[string],
      })),
    [],
  );
  // With setProperties a test can replace all values at once, as if they had changed outside the
  // form.
  return { recordProperties, updateRecord, setProperties };
}
