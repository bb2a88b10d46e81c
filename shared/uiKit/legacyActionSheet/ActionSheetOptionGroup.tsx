/*
 * Draws a sheet's list of tappable options, with an optional second list that unfolds in place of
 * a "more" row. The group wraps every option's press so that the option's own action runs first
 * and the sheet's close callback after it. Both lists sit in one scrolling container that leaves
 * room for the bottom inset. The "more" row measures itself while it's drawn, and that height is
 * where the unfolding animation starts.
 */
import { type ReactNode, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from '../hooks';
import { Icon, type IconProps } from '../icons';
import { Image, type ImageSource } from '../image';
import { dimmedWhilePressed, Pressable } from '../pressable';
import { SheetScrollView } from '../sheet';
import { Text } from '../text';
import { animationDurations, Color, Spacing, styleObject } from '../theme';

export type ActionSheetOptionRecord = {
  label: string;
  onPress?: () => void;
  icon?: IconProps['name'];
  /** Shown when there is no icon. */
  image?: ImageSource;
  style?: 'default' | 'destructive';
  testID?: string;
};

/**
 * Makes the press handler required. The group always passes one, so an option without its own
 * action still closes the sheet.
 */
type ActionSheetOptionProps = ActionSheetOptionRecord & { onPress: () => void };

export function ActionSheetOption({ label, onPress, icon, image, style = 'default', testID }: ActionSheetOptionProps) {
  const color = style === 'destructive' ? 'ACTION_DESCTRUCTIVE' : 'FONT_HIGH_EMPHASIS';
  // The label is centred only in a row without a picture. An icon wins over an image when both are
  // given.
  const hasPicture = icon !== undefined || image !== undefined;
  return (
    <Pressable
      style={dimmedWhilePressed(styles.option, 0.5)}
      accessibilityLabel={label}
      testID={testID}
      onPress={() => onPress()}
    >
      {icon !== undefined && <Icon name={icon} size="MEDIUM" color={color} />}
      {icon === undefined && image !== undefined && <Image source={image} style={styles.image} />}
      <Text size="H2" color={color} style={[styles.label, !hasPicture && styles.centred]}>
        {label}
      </Text>
    </Pressable>
  );
}

type SafeActionSheetContentProps = { children?: ReactNode; containerStyle?: StyleProp<ViewStyle> };

/** A scrolling list that ends above the phone's bottom edge. */
export function SafeActionSheetContent({ children, containerStyle }: SafeActionSheetContentProps) {
  // The inset becomes a white strip after the rows, inside the scrolled content, so the last row
  // can be scrolled clear of it.
  const { bottom } = useSafeAreaInsets();
  return (
    <SheetScrollView style={styles.scroll}>
      {/* A touch between the rows must not reach what is behind. */}
      <View style={containerStyle} onStartShouldSetResponder={() => true}>
        {children}
      </View>
      <View style={{ height: bottom, backgroundColor: Color.WHITE }} />
    </SheetScrollView>
  );
}

const unfolding = { duration: animationDurations.ACTION_SHEET, easing: Easing.linear };

/** Grows to its content, from the height of what stood in its place. */
function Unfolding({ fromHeight, children }: { fromHeight: number; children: ReactNode }) {
  // Only the first value of fromHeight counts. The content is positioned absolutely, so it's laid
  // out at its full height whatever the clipped box measures, and its onLayout sets the goal: with
  // a 56 high row before and 168 of content, the box grows from 56 to 168. A later change in the
  // content's height animates from where the box stands.
  const height = useSharedValue(fromHeight);
  const style = useAnimatedStyle(() => ({ height: height.get() }));
  return (
    <Animated.View style={[styles.clipped, style]}>
      <View
        style={styles.unclipped}
        onLayout={({ nativeEvent }) => height.set(withTiming(nativeEvent.layout.height, unfolding))}
      >
        {children}
      </View>
    </Animated.View>
  );
}

type ActionSheetOptionGroupProps = {
  options: readonly ActionSheetOptionRecord[];
  /** Behind a row that unfolds them. */
  moreOptions?: readonly ActionSheetOptionRecord[];
  onClose: () => void;
};

export function ActionSheetOptionGroup({ options, moreOptions, onClose }: ActionSheetOptionGroupProps) {
  const { t } = useTranslation();
  // Nothing sets this back to false: the list stays unfolded until the group is unmounted.
  const [isUnfolded, setUnfolded] = useState(false);
  // A ref will do, as the height is read only in the drawing that setUnfolded causes, when
  // onLayout has long stored it.
  const unfolderHeight = useRef(0);
  const draw = (list: readonly ActionSheetOptionRecord[]) =>
    list.map((option, index) => (
      <View
        // biome-ignore lint/suspicious/noArrayIndexKey: two options may have the same label
        key={`${option.label}-${index}`}
        style={(moreOptions !== undefined || index < list.length - 1) && styleObject.borderBottom}
      >
        <ActionSheetOption
          {...option}
          onPress={() => {
            // The action comes before the close and isn't awaited. If it throws, onClose isn't
            // reached and the sheet stays open.
            option.onPress?.();
            onClose();
          }}
        />
      </View>
    ));
  return (
    <SafeActionSheetContent>
      {draw(options)}
      {moreOptions !== undefined && moreOptions.length > 0 && !isUnfolded && (
        <View
          style={styleObject.borderBottom}
          onLayout={({ nativeEvent }) => {
            unfolderHeight.current = nativeEvent.layout.height;
          }}
        >
          <ActionSheetOption label={t('moreOptions')} icon="chevron-down-double" onPress={() => setUnfolded(true)} />
        </View>
      )}
      {isUnfolded && moreOptions && <Unfolding fromHeight={unfolderHeight.current}>{draw(moreOptions)}</Unfolding>}
    </SafeActionSheetContent>
  );
}

const styles = StyleSheet.create({
  option: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S12, padding: Spacing.S16 },
  image: { width: 24, height: 24 },
  label: { flex: 1 },
  centred: { textAlign: 'center' },
  clipped: { overflow: 'hidden' },
  unclipped: { position: 'absolute', top: 0, left: 0, right: 0 },
  scroll: { flexGrow: 0, flexShrink: 1 },
});
