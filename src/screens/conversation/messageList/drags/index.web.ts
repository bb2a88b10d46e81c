import type { ListenToDrags } from './contract';

export type * from './contract';

/** Browsers tell of touches and wheels only. */
export const listenToDrags: ListenToDrags = ({ onBeginDrag, onEndDrag }) => {
  let isDragging = false;
  const end = () => {
    if (isDragging) onEndDrag();
    isDragging = false;
  };
  const wheelProps = { onWheel: onBeginDrag };
  return {
    ...wheelProps,
    onTouchMove() {
      if (!isDragging) onBeginDrag();
      isDragging = true;
    },
    onTouchEnd: end,
    onTouchCancel: end,
  };
};
