import { type ComponentType, memo, type ReactElement, useRef } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { Icon } from '../icons';
import { touchClaims } from '../phone/touchClaims';
import { type ColorValue, Spacing } from '../theme';
import { type Travel, useRowDrag } from './useRowDrag';

/** In milliseconds. */
const ORDERABLE_LIST_ANIMATION_DURATION_MS = 150;

/** What a list and its rows change while something is held, and at once when it was put down: they are in place then. */
export const getTransition = (
  isDragging: boolean,
  ...properties: ('transform' | 'height' | 'paddingTop' | 'paddingBottom')[]
) =>
  ({
    transitionProperty: isDragging ? properties : 'none',
    transitionDuration: ORDERABLE_LIST_ANIMATION_DURATION_MS,
  }) as const;

export const Handle = ({ color }: { color: ColorValue }) => (
  <View style={styles.handle}>
    <Icon name="dots-six" color={color} />
  </View>
);

type OrderableRowProps = {
  rowKey: string;
  data: object;
  RowRenderer: ComponentType<object>;
  style?: StyleProp<ViewStyle>;
  withHandle: boolean;
  disabled: boolean;
  isDragging: boolean;
  /** How far it makes room, downwards. */
  shift: number;
  /** Its height while it's the one that is held: its place stays empty, or folds when it is held over another list. */
  heldHeight?: number;
  travel: Travel;
  onPickUp: (key: string, row: View | null) => void;
  onMeasured: (key: string, height: number) => void;
};

/** The content changes with the data alone, not with every move of a row. */
export const RowContent = memo(function RowContent({
  RowRenderer,
  data,
}: Pick<OrderableRowProps, 'RowRenderer' | 'data'>) {
  return (
    <View style={styles.content}>
      <RowRenderer {...data} />
    </View>
  );
});

export const OrderableRow = memo(function OrderableRow(props: OrderableRowProps) {
  const { rowKey, data, RowRenderer, style, withHandle, disabled, isDragging, shift, heldHeight } = props;
  const row = useRef<View>(null);
  const drag = useRowDrag({
    disabled,
    withHandle,
    travel: props.travel,
    onPickUp: () => props.onPickUp(rowKey, row.current),
  });
  const makeDraggable = (element: ReactElement) => (
    <GestureDetector gesture={drag} touchAction={withHandle ? 'none' : 'pan-y'}>
      <View ref={touchClaims.area} collapsable={false}>
        {element}
      </View>
    </GestureDetector>
  );
  const line = (
    <View ref={row} style={[styles.line, heldHeight !== undefined && styles.held, style]}>
      {withHandle && makeDraggable(<Handle color="SEPARATOR" />)}
      <RowContent RowRenderer={RowRenderer} data={data} />
    </View>
  );
  return (
    <Animated.View
      style={[
        { transform: [{ translateY: shift }], height: heldHeight },
        getTransition(isDragging, 'transform', 'height'),
      ]}
      onLayout={({ nativeEvent }) => {
        // A place that folds says nothing of its row.
        if (heldHeight === undefined) props.onMeasured(rowKey, nativeEvent.layout.height);
      }}
    >
      {withHandle ? line : makeDraggable(line)}
    </Animated.View>
  );
});

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', flexGrow: 1, zIndex: 1 },
  held: { opacity: 0, zIndex: 0 },
  handle: { paddingRight: Spacing.S8 },
  content: { flex: 1 },
});
