import { device } from 'platform/device';
import { createContext, type Ref, useContext } from 'react';
import { Text as NativeText, type TextProps as NativeTextProps, StyleSheet, type TextStyle } from 'react-native';
import { adaptText } from '../phone/textScale';
import { type ColorValue, FontSize, resolveColor } from '../theme';
import { MiddleEllipsis } from './MiddleEllipsis';
import { type FontWeight, getFontFamilyFromWeight } from './typeface';

export type TextProps = Omit<NativeTextProps, 'id'> & {
  size?: keyof typeof FontSize | number;
  color?: ColorValue;
  weight?: FontWeight;
  /** Names the text for automated tests. */
  id?: string;
  /** Long words may break anywhere. They do on a phone, so this is for callers that also draw for wide screens. */
  breakWords?: boolean;
  ref?: Ref<NativeText>;
};

const defaults = { size: 'BODY', color: 'FONT_HIGH_EMPHASIS', weight: 'regular' } as const;

/** Whether a text is around: what its runs don't say themselves they take from it. */
const TextRunContext = createContext(false);

function buildTokenStyle(props: Pick<TextProps, 'size' | 'color' | 'weight'>, isRun: boolean): TextStyle {
  const { size, color, weight } = isRun ? props : { ...defaults, ...withoutAbsent(props) };
  return {
    ...(size !== undefined && { fontSize: typeof size === 'number' ? size : FontSize[size] }),
    ...(color !== undefined && { color: resolveColor(color) }),
    ...(weight !== undefined && { fontFamily: getFontFamilyFromWeight(weight) }),
  };
}

const withoutAbsent = <Props extends object>(props: Props): Partial<Props> =>
  Object.fromEntries(Object.entries(props).filter(([, value]) => value !== undefined)) as Partial<Props>;

export function Text(props: TextProps) {
  const { size, color, weight, id, breakWords: _, style, children, selectable = false, ...rest } = props;
  const isRun = useContext(TextRunContext);
  const flat = { ...buildTokenStyle({ size, color, weight }, isRun), ...StyleSheet.flatten(style) };
  const textProps = {
    nativeID: id,
    testID: id,
    selectable,
    ...rest,
    style: adaptText(flat, rest.allowFontScaling !== false),
  };
  if (device.isBrowser && rest.ellipsizeMode === 'middle' && rest.numberOfLines === 1 && typeof children === 'string') {
    return <MiddleEllipsis {...textProps}>{children}</MiddleEllipsis>;
  }
  return (
    <NativeText {...textProps}>
      {typeof children === 'string' || isRun ? children : <TextRunContext value={true}>{children}</TextRunContext>}
    </NativeText>
  );
}

/** A text that keeps its size whatever the system's font scale. */
export const NonAccessibleText = (props: TextProps) => <Text {...props} allowFontScaling={false} />;
