import type { Tabs } from './contract';

export type * from './contract';

/** A phone shows the app once. */
export const tabs: Tabs = {
  takeTurn: (_name, work) => work(),
  connect: () => () => {},
  claim: async () => true,
  release() {},
  onOtherEnded() {},
  setTitle() {},
};
