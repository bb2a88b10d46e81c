import type { ListenToDrags } from './contract';

export type * from './contract';

const scrollKeys = new Set(['ArrowUp', 'ArrowDown', 'PageUp', 'PageDown', 'Home', 'End', ' ']);

/** Browsers tell of what may move a list, not of drags. */
export const listenToDrags: ListenToDrags = ({ onBeginDrag, onEndDrag }) => {
  let isDragging = false;
  const end = () => {
    if (isDragging) onEndDrag();
    isDragging = false;
  };
  const computerProps = {
    onWheel: onBeginDrag,
    onMouseDown({ target, currentTarget }: MouseEvent) {
      // The rows have all but the scrollbar.
      if (target === currentTarget) onBeginDrag();
    },
    onKeyDown({ key }: KeyboardEvent) {
      if (scrollKeys.has(key)) onBeginDrag();
    },
    // Whoever has clicked there scrolls by keys, of which only what has the focus hears.
    tabIndex: -1,
  };
  return {
    ...computerProps,
    onTouchMove() {
      if (!isDragging) onBeginDrag();
      isDragging = true;
    },
    onTouchEnd: end,
    onTouchCancel: end,
  };
};
