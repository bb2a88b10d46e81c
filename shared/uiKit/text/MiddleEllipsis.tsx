import { Text as NativeText, type TextProps, type TextStyle } from 'react-native';

/** Enough for what tells files apart: a number and the extension. */
const ENDING_LENGTH = 10;

const row = { display: 'flex', flexDirection: 'row' } as const;
const piece = { whiteSpace: 'pre' } as TextStyle;
const beginning = { ...piece, flexShrink: 1, overflow: 'hidden', textOverflow: 'ellipsis' } as TextStyle;

/** Browsers cut texts at their end only, so here the end is a piece of its own that is never cut. */
export function MiddleEllipsis({ children, style, numberOfLines: _, ...props }: TextProps & { children: string }) {
  const letters = Array.from(children);
  return (
    <NativeText {...props} style={[style, row]}>
      <NativeText style={beginning}>{letters.slice(0, -ENDING_LENGTH).join('')}</NativeText>
      <NativeText style={piece}>{letters.slice(-ENDING_LENGTH).join('')}</NativeText>
    </NativeText>
  );
}
