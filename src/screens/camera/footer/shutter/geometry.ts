/** In points, across. */
export const CAMERA_BUTTON_SIZE = 80;
