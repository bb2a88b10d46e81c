/*
 * Shows one text on the photo, in one of two forms: the input, in a portal, while the storage says
 * that it's being edited, and otherwise the written words, which can be selected and moved. A
 * hidden label measures these words and puts their size into the storage. The touch area, the
 * handles and the drawing of the saved picture all work from that size and the position of the
 * transform.
 */
import { View } from 'react-native';
import { Text as Label, Portal } from 'shared/uiKit';
import { PHOTO_EDITOR_PORTAL_HOSTNAME } from '../../chrome';
import type { ElementProps } from '../../engine';
import {
  addPoints,
  ElementGroup,
  getRectangleFromLine,
  Handle,
  HitboxPriority,
  useHitbox,
  useSelectable,
  useSharedMovable,
} from '../../machinery';
import { buildBackgroundStyle, buildTextStyle, FONT_SIZE, LAYOUT_WIDTH, TEXT_BACKGROUND_PADDING } from './look';
import type { Text } from './Text';
import { UIText } from './UIText';

const PADDING = TEXT_BACKGROUND_PADDING;

/** What lies under the text, as it was last laid out. */
function useTextHitbox({ id, storage }: Text) {
  return useHitbox(id, {
    name: 'TEXT',
    priority: HitboxPriority.medium,
    getParts() {
      const { transform, size } = storage;
      // Until the first layout the size is 0 by 0, and there is nothing to touch.
      if (size.height === 0) return [];
      // The position is FONT_SIZE below the top, so the middle is counted from there: one line of
      // 29 gives 14.5 - 24 = -9.5, a little above the position.
      const middle = size.height / 2 - FONT_SIZE;
      const start = addPoints(transform.position, { x: -PADDING, y: middle });
      const end = addPoints(transform.position, { x: size.width + PADDING, y: middle });
      return [getRectangleFromLine(start, end, 0, size.height / 2 + PADDING)];
    },
  });
}

function WrittenText({ engine, instance }: ElementProps<Text>) {
  const { id, text, storage } = instance;
  const { transform, size } = storage;
  useSelectable(useTextHitbox(instance), {
    // The first tap selects the text, and a tap on the selected one opens its input.
    select: () => (engine.selectedId === id ? instance.enterEditMode() : engine.select(id)),
    onMove: useSharedMovable(transform),
    // Publishes the place where the move ended. Without this event, replaying the drawing would
    // put the text back where it was.
    onEnd: () => instance.apply(),
  });
  const [left, right] = [-PADDING, size.width + PADDING];
  const [top, bottom] = [-FONT_SIZE - PADDING, size.height - FONT_SIZE + PADDING];
  const look = buildTextStyle(storage);
  return (
    <ElementGroup transform={transform}>
      <View style={{ position: 'absolute', left, top, width: LAYOUT_WIDTH, alignItems: 'flex-start' }}>
        <View style={buildBackgroundStyle(storage)}>
          {/* The box is as large as the text in regular letters. */}
          <Label
            allowFontScaling={false}
            aria-hidden
            style={[look, buildTextStyle({ ...storage, strokeWidth: 0 }), { opacity: 0 }]}
            onLayout={({ nativeEvent: { layout } }) => {
              // Writing to the storage renders nothing by itself. Only a selected text has handles
              // to be put at its new corners, so only then is another render asked for.
              storage.size = { width: layout.width, height: layout.height };
              if (engine.selectedId === id) engine.rerender();
            }}
          >
            {text}
          </Label>
        </View>
        <Label allowFontScaling={false} style={[look, { position: 'absolute', left: PADDING, top: PADDING }]}>
          {text}
        </Label>
      </View>
      {engine.selectedId === id && (
        <>
          <Handle position={{ x: left, y: bottom }} />
          <Handle position={{ x: right, y: bottom }} />
          <Handle position={{ x: left, y: top }} />
          <Handle position={{ x: right, y: top }} />
        </>
      )}
    </ElementGroup>
  );
}

export const TextElement = (props: ElementProps<Text>) =>
  props.instance.storage.editing ? (
    <Portal portalHostname={PHOTO_EDITOR_PORTAL_HOSTNAME}>
      <UIText instance={props.instance} />
    </Portal>
  ) : (
    <WrittenText {...props} />
  );
