export type RoomFiltersPageProps = {
  /** Of the whole sheet. */
  onClose: () => void;
  /** To the overview, with what has been chosen. */
  onBack: () => void;
};
