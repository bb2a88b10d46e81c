import { StyleSheet, type TextStyle } from 'react-native';
import { adaptText } from '../../phone/textScale';
import { ColorStyle, FontSize } from '../../theme';
import type { FieldProps } from './contract';

/** The look of what is written in a field. */
export function buildFieldText({ style, allowFontScaling }: Pick<FieldProps, 'style' | 'allowFontScaling'>): TextStyle {
  const { fontSize = FontSize.BODY, ...rest } = StyleSheet.flatten(style) ?? {};
  const look = { fontFamily: 'Apercu', color: ColorStyle.FONT_HIGH_EMPHASIS, lineHeight: fontSize * 1.25, ...rest };
  return adaptText({ padding: 0, ...look, fontSize }, allowFontScaling !== false);
}

/** Of the marked text and its handles. */
export const selectionColor = '#3A83F7';
