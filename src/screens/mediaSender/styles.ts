import { StyleSheet } from 'react-native';
import { alphaHex, Color, Spacing } from 'shared/uiKit';

/** Of the strip; its tiles are squares of this side. */
export const MEDIA_PREVIEW_LIST_HEIGHT = 80;
/** Lets the pictures through behind what is drawn over them. */
export const HEADER_FOOTER_BACKGROUND_COLOR = alphaHex(Color.GREY_JET, 0.6);

export const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Color.BLACK },
  busy: { pointerEvents: 'none' },
  header: { position: 'absolute', top: 0, left: 0, right: 0 },
  headerRight: { flexDirection: 'row', gap: Spacing.S24 },
  footerArea: { ...StyleSheet.absoluteFill, justifyContent: 'flex-end', pointerEvents: 'box-none' },
  // Further down than the footer: while the keyboard comes and goes, no gap may show between the two.
  footerBand: {
    ...StyleSheet.absoluteFill,
    bottom: -100,
    backgroundColor: HEADER_FOOTER_BACKGROUND_COLOR,
    pointerEvents: 'none',
  },
  footer: { gap: Spacing.S16, paddingVertical: Spacing.S8 },
  previews: { flexDirection: 'row', height: MEDIA_PREVIEW_LIST_HEIGHT },
  caption: { paddingHorizontal: Spacing.S8 },
  mentions: { marginTop: -Spacing.S8 },
});
