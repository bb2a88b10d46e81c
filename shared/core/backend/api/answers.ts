import { parseDate } from '../../runtime/helpers';
import { type Answer, type CallArguments, httpsCallable, type Payload } from '../callApi';
import type { CallName, RawUpdateTime, Received } from '../raw/calls';

/** The forms in which a method hands on what its call answered. Each takes the call's name and gives the method. */

export const toUpdateTime = ({ updatedAt }: Received<RawUpdateTime>) => ({ updatedAt: parseDate(updatedAt) });

export const givesResult =
  <Name extends CallName>(name: Name) =>
  async (...payload: CallArguments<Name>): Promise<Answer<Name>> =>
    (await httpsCallable(name)(...payload)).data;

export const givesNothing =
  <Name extends CallName>(name: Name) =>
  async (...payload: CallArguments<Name>): Promise<void> => {
    await httpsCallable(name)(...payload);
  };

/** As `givesNothing`, where the hosted back end expects no request id. */
export const givesNothingToOrder =
  <Name extends CallName>(name: Name) =>
  async ({ requestId, ...payload }: Payload<Name> & { requestId: string }): Promise<void> => {
    await httpsCallable(name, requestId)(...([payload] as unknown as CallArguments<Name>));
  };

type NameAnswering<Form> = { [Name in CallName]: Answer<Name> extends Form ? Name : never }[CallName];

export const givesUpdateTime =
  <Name extends NameAnswering<Received<RawUpdateTime>>>(name: Name) =>
  async (...payload: CallArguments<Name>) =>
    toUpdateTime((await httpsCallable(name)(...payload)).data);

/** {data: result}. */
export const givesAnswer = httpsCallable;
