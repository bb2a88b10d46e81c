import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Color, Radius, Spacing, Text } from 'shared/uiKit';

type SignatureDisplayerProps = {
  title?: string;
  /** What fills the square. */
  children: ReactNode;
  comment?: string;
  footer?: ReactNode;
  /** Side of the square. Without it, it takes the whole width. */
  signatureSize?: number;
};

/** The frame of a signature, while it's drawn and later. */
export const SignatureDisplayer = ({ title, children, comment, footer, signatureSize }: SignatureDisplayerProps) => (
  <View style={styles.frame}>
    <View style={styles.block}>
      <Text color="FONT_MEDIUM_EMPHASIS">{title}</Text>
      <View style={[styles.square, signatureSize !== undefined && { width: signatureSize, height: signatureSize }]}>
        {children}
      </View>
      <Text>{comment}</Text>
    </View>
    <View>{footer}</View>
  </View>
);

const styles = StyleSheet.create({
  frame: { flex: 1, gap: Spacing.S16 },
  block: { flex: 1, justifyContent: 'center', gap: Spacing.S8 },
  square: {
    // Where letters are large or the phone is small, the buttons come first.
    flexShrink: 1,
    aspectRatio: 1,
    backgroundColor: Color.WHITE,
    borderRadius: Radius.SMALL,
    borderWidth: 1,
    borderColor: Color.GREY_FRENCH,
    overflow: 'hidden',
  },
});
