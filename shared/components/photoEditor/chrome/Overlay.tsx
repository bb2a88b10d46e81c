/*
 * Puts two pickers over the canvas, one for stroke width and one for colour, and hands each choice
 * to the engine. The current values are read from the engine at every render and not copied, so
 * what is shown follows the element being drawn, the selected one or the settings for the next.
 * The only state kept here is which picker is open.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Spacing } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { AVAILABLE_COLORS, AVAILABLE_STROKE_WIDTHS, type Engine, type RenderDetails } from '../engine';
import { ColorSquare, StrokeWidth } from './buttons';
import { HEADER_SIZE } from './Header';
import { OptionSelector } from './OptionSelector';

/** Those that the pickers would change. */
function getShownDetails({ temporaryTool, selectedId, getToolRenderDetails, renderDetails }: Engine): RenderDetails {
  // An element that has been touched takes the next change in editRenderDetail even while another
  // is selected, so the same order is needed here. An untouched temporary tool is passed over.
  if (temporaryTool?.hasReceivedAtLeastOneTouchEvent) return temporaryTool.storage;
  // Deleting an element leaves selectedId as it was; the lookup then gives undefined and the
  // settings for the next element are shown.
  return (selectedId !== undefined && getToolRenderDetails(selectedId)) || renderDetails;
}

type OverlayProps = { engine: Engine; portalHostname?: string };

/** The pickers of width and colour. */
export function Overlay({ engine, portalHostname }: OverlayProps) {
  const { top } = useSafeAreaInsets();
  // One value for both pickers, so opening one closes the other; undefined means both are closed.
  const [openPicker, setOpenPicker] = useState<keyof RenderDetails>();
  const { color, strokeWidth } = getShownDetails(engine);

  function choose<Field extends keyof RenderDetails>(field: Field, value: RenderDetails[Field]): void {
    engine.editRenderDetail(field, value);
    setOpenPicker(undefined);
  }
  const getPickerProps = (field: keyof RenderDetails) => ({
    portalHostname,
    open: openPicker === field,
    // A false from either picker clears the state without comparing fields, so it closes whichever
    // one is open.
    setOpen: (isOpen: boolean) => setOpenPicker(isOpen ? field : undefined),
  });
  // Both views are box-none: touches beside the pickers go through to what lies beneath, while the
  // pickers themselves can still be pressed.
  return (
    <View style={[StyleSheet.absoluteFill, { top }]} pointerEvents="box-none">
      <View style={styles.pickers} pointerEvents="box-none">
        <OptionSelector
          {...getPickerProps('strokeWidth')}
          label="open stroke width picker"
          options={AVAILABLE_STROKE_WIDTHS.map((value) => (
            <StrokeWidth
              key={value}
              value={value}
              selected={value === strokeWidth}
              onPress={() => choose('strokeWidth', value)}
            />
          ))}
        >
          <StrokeWidth value={strokeWidth} selected={false} />
        </OptionSelector>
        <OptionSelector
          {...getPickerProps('color')}
          label="open color picker"
          options={AVAILABLE_COLORS.map((value) => (
            <ColorSquare key={value} value={value} selected={value === color} onPress={() => choose('color', value)} />
          ))}
        >
          <ColorSquare value={color} selected />
        </OptionSelector>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  pickers: {
    position: 'absolute',
    top: HEADER_SIZE + Spacing.S16,
    right: Spacing.S16,
    flexDirection: 'row',
    gap: Spacing.S16,
  },
});
