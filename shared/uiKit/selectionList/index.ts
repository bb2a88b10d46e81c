export { LoadingFooter, LoadMoreErrorFooter, NoResultFooter, NoRoomForGuestFooter } from './footers';
export { generateAvatarProps, ZSelectionListItemBasic, ZSelectionListItemDetailed } from './items';
export { ZSelectionListCell } from './rows';
export { ZSelectionListItemDetailedSkeleton, ZSelectionListSkeleton } from './skeletons';
export type { Checker, CheckerProps, SelectionListItem, SetSelected } from './types';
export { ZSelectionList, type ZSelectionListProps, ZSelectionListUncontrolled } from './ZSelectionList';
export { ZSelectionListChecker } from './ZSelectionListChecker';
