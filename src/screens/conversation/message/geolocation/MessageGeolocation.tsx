/*
 * Draws a shared place as a picture of the map with the address below, both inside one pressable
 * area that opens the map. The width comes from the thumbnail's size and the room available, and
 * the header, the box and the picture all use that same width. While there is no picture yet, the
 * address stands alone and can still be pressed.
 */
import { memo, useCallback, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { isReplyOrForward, messageStyles, useMessageStyles } from 'shared/components/message';
import { utils } from 'shared/core/modules/message';
import { formatAddress } from 'shared/core/runtime/helpers';
import { Image, Text } from 'shared/uiKit';
import { getResizedDimensions } from '../media/mediaSize';
import { MessageWithHeader } from '../quote/MessageWithHeader';
import type { MessageBodyProps } from '../types';
import { GeolocationOpener } from './GeolocationOpener';

/** Where the picture of the map would be, while the back end has yet to draw it. */
const OPTIMISTIC_URL = 'optimistic';
/**
 * Gives the picture its height: at a width of 310 it is 310 / 1.55 = 200 high.
 */
const WIDTH_TO_HEIGHT = 1.55;

/** The map around a place, above its address. */
export const MessageGeolocation = memo(function MessageGeolocation({
  roomId,
  message,
  answer,
  onLongPress,
  sizerWidth,
}: MessageBodyProps<'geolocation'>) {
  const { geolocation, thumbnail, isReply } = message;
  // Shared by the preview in the header and the map, so a long press on either opens the same
  // actions.
  const openActions = useCallback(() => onLongPress(message), [onLongPress, message]);
  const context = useMemo(() => ({ roomId, source: 'message' }), [roomId]);
  const { messageStyle, textStyle, textContainerStyle } = useMessageStyles({
    isReply,
    hasReactions: utils.messageHasReactions(message),
    isFontSizeLargeBody: true,
    sizerWidth,
  });
  // Just the width is taken, as the height follows from the fixed ratio. A message without a
  // thumbnail passes a size of zero, so getResizedDimensions has to cope with that.
  const { width } = getResizedDimensions(thumbnail?.size ?? { width: 0, height: 0 }, sizerWidth);
  // The marker is not an address that an image could load, so it is treated like a missing
  // thumbnail.
  const picture = thumbnail?.downloadUrl === OPTIMISTIC_URL ? undefined : thumbnail?.downloadUrl;
  return (
    <MessageWithHeader
      message={message}
      answerToMessage={answer}
      onLongPressPreview={openActions}
      withBubbleStyle={isReplyOrForward(message)}
      width={width}
    >
      <View style={[messageStyles.messageBox, messageStyle, { maxWidth: width }]}>
        <GeolocationOpener geolocation={geolocation} context={context} onLongPress={openActions}>
          {picture && (
            <Image
              source={picture}
              preferredSize="medium"
              contentFit="cover"
              draggable={false}
              style={[styles.picture, { width }]}
            />
          )}
          <Text style={[textStyle, textContainerStyle]}>{formatAddress(geolocation)}</Text>
        </GeolocationOpener>
      </View>
    </MessageWithHeader>
  );
});

const styles = StyleSheet.create({ picture: { aspectRatio: WIDTH_TO_HEIGHT } });
