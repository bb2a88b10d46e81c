/** What a marker's view is drawn for. */
export type MarkerFlags = { isHovered?: boolean; isSelected?: boolean };
