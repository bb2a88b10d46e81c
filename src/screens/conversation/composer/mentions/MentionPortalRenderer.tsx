import { useHeaderHeight } from '@react-navigation/elements';
import { useState } from 'react';
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { BANNER_HEIGHT } from 'shared/components/networkBanner';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import { PortalHost } from 'shared/uiKit';
import { useKeyboardHeight, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { TAB_BAR_HEIGHT } from '../../tabs/NavigationTabBar';

export const MENTION_PORTAL_RENDERER_HOSTNAME = 'MENTION_PORTAL_RENDERER_HOSTNAME';

/** How far down the screen the pages of a conversation begin. */
export function useConversationHeaderHeight(): number {
  const isInternetReachable = useSelector(selectIsInternetReachable);
  // The safe area above the header is a part of it.
  return useHeaderHeight() + TAB_BAR_HEIGHT + (isInternetReachable ? 0 : BANNER_HEIGHT);
}

/** What the header and the keyboard leave of the screen. */
export function useConversationHeight(): number {
  const { height } = useWindowDimensions();
  const { bottom } = useSafeAreaInsets();
  // The keyboard covers the safe area too.
  return height - useConversationHeaderHeight() - Math.max(bottom, useKeyboardHeight());
}

/**
 * Where the suggestions of the input beside it show: between the header and the top of its parent. What's in the flow of
 * the page there stays where it is, and can be touched.
 */
export function MentionPortalRenderer({ style }: { style?: StyleProp<ViewStyle> }) {
  const [parentHeight, setParentHeight] = useState(0);
  const height = Math.max(0, useConversationHeight() - parentHeight);
  return (
    <>
      <View style={[styles.host, { height, top: -height }, style]}>
        <PortalHost hostname={MENTION_PORTAL_RENDERER_HOSTNAME} />
      </View>
      <View style={styles.sizer} onLayout={({ nativeEvent }) => setParentHeight(nativeEvent.layout.height)} />
    </>
  );
}

const styles = StyleSheet.create({
  host: { position: 'absolute', width: '100%', pointerEvents: 'box-none' },
  sizer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
