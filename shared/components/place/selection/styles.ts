/*
 * Holds the styles of the place panel and its footer. Panel, body and map container each take
 * flex: 1, so the map fills the height that the header, the banner and the footer leave over.
 */
import { StyleSheet } from 'react-native';
import { Color, ColorStyle, PixelSize, Spacing } from 'shared/uiKit';

/**
 * The address label may shrink, so a long address gives way to what stands beside it in the row
 * instead of pushing it out.
 */
export const styles = StyleSheet.create({
  selection: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  /** What the search covers. */
  body: { flex: 1 },
  mapContainer: { flex: 1, backgroundColor: Color.WHITE },
  footerContainer: {
    width: '100%',
    gap: Spacing.S8,
    paddingTop: Spacing.S8,
    paddingHorizontal: Spacing.S16,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  addressContainer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: Spacing.S8,
    minHeight: PixelSize.S56,
  },
  addressLabel: { flexShrink: 1 },
  footerButtonsContainer: { flexDirection: 'row', gap: Spacing.S8 },
  button: { flex: 1, minHeight: PixelSize.S48 },
});
