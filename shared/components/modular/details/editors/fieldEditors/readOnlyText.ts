import { ColorStyle } from 'shared/uiKit';

/** What can't be changed is there to be read, in the sun as well. */
export const readOnlyText = { color: ColorStyle.FONT_MEDIUM_EMPHASIS };
