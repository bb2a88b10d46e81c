/** On a phone, a touch belongs to what lies under it. */
export const ownTouches: object = {};
