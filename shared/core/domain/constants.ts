/** The type of a room as it is stored. */
export const FirestoreRoomType = { EXTERNAL: 'external', DEFAULT: 'default', EVERYONE: 'everyone' } as const;
export type FirestoreRoomType = (typeof FirestoreRoomType)[keyof typeof FirestoreRoomType];

export const ATTACHMENT_TYPES = ['video', 'document', 'image', 'audio'] as const;
/** The kinds that can carry a position. */
export const GEOLOCATED_ATTACHMENT_TYPES = ['video', 'image'] as const;

/** Times are in milliseconds. */
export const constants = {
  /** How long a choice in a record's selection list is seen before the list closes. */
  CONFIRMATION_TIME: 100,
  /** How long a choice in the pools menu is seen before the switch. */
  POOL_SELECTION_TIME: 25,
  /** In bytes. */
  FILE_SIZE_LIMIT: 1_000_000_000,
  /** The camera button takes a photo until it has been held this long, then it records. */
  PRESS_TO_RECORD_DELAY: 700,
  CAMERA_PILL_ZOOM_TIME: 200,
  /** The camera needs this long to change its format. */
  CAMERA_FORMAT_THROTTLE: 750,
} as const;

/** The centre of maps that have nothing better to show. */
export const FRANCE_COORDINATES = { latitude: 46.2276, longitude: 2.2137 } as const;

/** How many characters of a label a record's screens show. */
export const MODULAR_LABEL_LIMIT = { SECTION_LABEL: 150, COLUMN_LABEL: 250 } as const;
