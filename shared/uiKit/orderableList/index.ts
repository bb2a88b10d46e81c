export { isOrderableListDragItem, ORDERABLE_LIST_DRAG_ITEM_TYPE, useDraggingState } from './dragging';
export { OrderableList } from './OrderableList';
export { getDirectionFromIndexes, getNewSourceIndex, getReorderDetails, orderList } from './reorder';
export { ScrollingContainer } from './ScrollingContainer';
export { useDroppableAcceptTypes } from './useDropZone';
