import type { ListenToDrags } from './contract';

export type * from './contract';

export const listenToDrags: ListenToDrags = ({ onBeginDrag, onEndDrag }) => ({
  onScrollBeginDrag: onBeginDrag,
  onScrollEndDrag: onEndDrag,
});
