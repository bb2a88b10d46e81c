/*
 * Connects the two-way message list to the detector of fast scrolling and gives it the width of
 * the window. The end of a drag goes to the detector, which calls back once the drags have
 * followed each other often enough.
 */
import { memo } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { ColorStyle } from 'shared/uiKit';
import { BidirectionalMessageList, type BidirectionalMessageListProps } from '../messageList/BidirectionalMessageList';
import { useFastScrollingDetector } from './useFastScrollingDetector';

type MessageListProps = Pick<
  BidirectionalMessageListProps,
  'roomId' | 'enableSelection' | 'selection' | 'openMessageActionSheet'
> & { onFastScrollDetected: () => void };

export const MessageList = memo(function MessageList({ onFastScrollDetected, ...props }: MessageListProps) {
  const { width } = useWindowDimensions();
  const { handleFastScrollingDetectorScrollEnd } = useFastScrollingDetector({
    numberOfActivitationRequired: 9,
    resetAfterMs: 3000,
    onFastScrollDetected,
  });
  // The key makes another room a new list, so that no scroll position or other state is carried
  // over.
  return (
    <View style={styles.list}>
      <BidirectionalMessageList
        key={props.roomId}
        {...props}
        sizerWidth={width}
        onScrollEndDrag={handleFastScrollingDetectorScrollEnd}
      />
    </View>
  );
});

const styles = StyleSheet.create({ list: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
