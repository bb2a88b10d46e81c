import { Sheet } from 'shared/uiKit';

/** The pieces that every page of the filters is made of. */
export const RoomFiltersSheet = Sheet({ native: 'bottom', web: 'anchored' });
