import { Color, ColorStyle } from '../theme';

export type FieldStatus = 'erroneous' | 'validated';

const colors = {
  validated: { border: Color.GREEN_LAGOON, helper: Color.GREEN_LAGOON },
  erroneous: { border: ColorStyle.ACTION_DESCTRUCTIVE_DISABLED, helper: ColorStyle.ACTION_DESCTRUCTIVE },
  plain: { border: ColorStyle.BACKGROUND_STANDARD, helper: ColorStyle.FONT_LOW_EMPHASIS },
} as const;

/** By these a field's border and the line under it say how its content is. */
export const getFieldColors = (status: FieldStatus | undefined) => colors[status ?? 'plain'];
