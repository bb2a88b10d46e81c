import { Text, type TextProps } from './Text';

/** A part of the text. What it doesn't say of its look it takes from the whole. */
type TextPart = string | (Omit<TextProps, 'children'> & { text: string });

type StyledNestedTextProps = Omit<TextProps, 'children'> & { parts: readonly TextPart[] };

/** One text whose parts have looks of their own, for those that are put together from data. */
export const StyledNestedText = ({ parts, ...props }: StyledNestedTextProps) => (
  <Text {...props}>
    {parts.map((part, index) => {
      const { text, ...look } = typeof part === 'string' ? { text: part } : part;
      return (
        // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a text have no other identity
        <Text key={index} {...look}>
          {text}
        </Text>
      );
    })}
  </Text>
);
