import type { RawForm } from '../pool';

/** A refusal of the outside app isn't an error of the call. */
type OutsideRefusal = { errorMessage?: string };

export type FormCalls = {
  /** Brings what was filled in into the conversation. Sent again whenever that opens: the second time changes nothing. */
  checkKizeoFormData: { payload: { poolId: string; formId: string; dataId: string }; answer: undefined };
  disconnectKizeoForms: { payload: { poolId: string }; answer: undefined };
  /** Every form of the outside app's account, linked to the pool or not. */
  loadAllKizeoForms: { payload: { poolId: string }; answer: OutsideRefusal & { forms: readonly RawForm[] } };
  /** At most a hundred forms at a time. */
  loadKizeoFormConfigurations: {
    payload: { poolId: string; formIds: readonly string[] };
    answer: OutsideRefusal & { configurations: readonly { formId: string; isConfigured: boolean }[] };
  };
};
