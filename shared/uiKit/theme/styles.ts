import { StyleSheet, type ViewStyle } from 'react-native';
import { isNative } from 'shared/core/runtime/isNative';
import { ColorStyle } from './colors';

const line = { borderStyle: 'solid', borderColor: ColorStyle.SEPARATOR } as const;

/** Plain entries, to be spread into styles. */
export const styleObject = {
  headerLayout: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  borderTop: { ...line, borderTopWidth: StyleSheet.hairlineWidth },
  borderBottom: { ...line, borderBottomWidth: StyleSheet.hairlineWidth },
  borderLeft: { ...line, borderLeftWidth: StyleSheet.hairlineWidth },
  borderRight: { ...line, borderRightWidth: StyleSheet.hairlineWidth },
} as const satisfies Record<string, ViewStyle>;

export const ensureValidStyleSheet = <Style extends object>(style: Style): Style => style;

export function pickFromStyle<Style extends object, Key extends keyof Style>(
  style: Style,
  keys: readonly Key[],
): Pick<Style, Key> {
  return Object.fromEntries(Object.entries(style).filter(([key]) => keys.includes(key as Key))) as Pick<Style, Key>;
}

export function omitFromStyle<Style extends object, Key extends PropertyKey>(
  style: Style,
  keys: readonly Key[],
): Omit<Style, Key> {
  return Object.fromEntries(Object.entries(style).filter(([key]) => !keys.includes(key as Key))) as Omit<Style, Key>;
}

/** For styles that only a web page knows: the phone app never gets them, also where a browser draws it. */
export const webOnlyStyle = <Style extends object>(style: Style): Style | undefined => (isNative() ? undefined : style);

/** Marks what shows when it has the focus. */
export const withFocusableAttribute = { dataSet: { focusable: true } } as const;
export const withFocusableAttributeWeb = { 'data-focusable': true } as const;
export const webHighlightOnFocus = withFocusableAttributeWeb;

/** Shows a box while a layout is being worked on. */
export const debugBorder = (color: string) => ({ borderWidth: 1, borderColor: color, borderStyle: 'solid' }) as const;
