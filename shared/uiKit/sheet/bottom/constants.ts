/** Of opening and closing, in milliseconds. */
export const BOTTOM_SHEET_ANIMATION_DURATION = 250;
export const RETURN_DURATION = 100;
/** A drag let go faster than this, in pixels a second, closes the sheet. */
export const CLOSE_VELOCITY_Y_THRESHOLD = 1500;
/** The share of its height beyond which a sheet let go closes. */
export const CLOSE_Y_THRESHOLD = 0.6;
export const BOTTOM_SHEET_TOP_RADIUS = 12;
export const BACKDROP_OPACITY = 0.6;
