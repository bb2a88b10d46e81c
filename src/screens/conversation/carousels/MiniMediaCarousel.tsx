/*
 * Shows the media that the store holds for one room's gallery or map over the whole screen, and
 * looks up the message behind each of them. The outer component mounts the sheet while the store
 * says so, and the sheet reads the list and the index to start at. As the focus moves, the sheet
 * asks for the messages around it. Once they are in the store, their pages change by themselves
 * from a bare preview to the full message page.
 */
import { useCallback } from 'react';
import { StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { MiniMedia } from 'shared/core/domain/miniMedia';
import { actions, selectors, utils } from 'shared/core/modules/message';
import { MiniMediaSelectors } from 'shared/core/modules/miniMedia';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectCurrentUserAccountOwner, selectCurrentUserIsSuperadmin } from 'shared/core/modules/user';
import { CarouselUtils, Image, Sheet, useCarousel } from 'shared/uiKit';
import { MediaCarousel } from './MediaCarousel';
import { MessagePage } from './pages/MessagePage';
import type { MediaMessage } from './selectors';
import { useCarouselSheet } from './useCarouselSheet';

const getId = ({ id }: MiniMedia) => id;

type PageProps = { item: MiniMedia; index: number; roomId: string; onClose: () => void };

/** A photo whose message isn't here yet, or is hidden. */
function MiniMediaTemporaryCarouselImage({ miniMedia, index }: { miniMedia: MiniMedia; index: number }) {
  const { Page } = useCarousel();
  // Only a photo has a preview to show here; anything else stays blank until its message is known.
  if (miniMedia.type !== 'image') return null;
  return (
    <Page index={index}>
      <Image
        source={miniMedia.preview.downloadUrl}
        preferredSize="medium"
        contentFit="contain"
        style={StyleSheet.absoluteFill}
      />
    </Page>
  );
}

/**
 * Takes `item` out of the props, so that the message page gets the message and not the gallery's
 * own entry. Whether deleting is offered depends on the message and on two roles: superadmin, and
 * owner of the current pool.
 */
function KnownMediaPage({ message, item: _, ...props }: PageProps & { message: MediaMessage }) {
  const poolId = useSelector(selectCurrentPoolId);
  const isSuperadmin = useSelector(selectCurrentUserIsSuperadmin);
  const isPoolOwner = useSelector(selectCurrentUserAccountOwner(poolId));
  const canDelete = utils.canShowRemoveMessage(message, isSuperadmin, isPoolOwner);
  return <MessagePage {...props} message={message} canDelete={canDelete} />;
}

function MiniMediaPage(props: PageProps) {
  const { item, index, roomId } = props;
  const message = useSelector(selectors.selectMessages(roomId)).find(({ id }) => id === item.messageId);
  // A photo or film message gets the full page. With no message, or one of type 'log', the preview
  // stands in. A message of another type, such as a text, draws nothing.
  if (message?.type === 'image' || message?.type === 'video') return <KnownMediaPage {...props} message={message} />;
  return message && message.type !== 'log' ? null : <MiniMediaTemporaryCarouselImage miniMedia={item} index={index} />;
}

const MiniMediaCarouselSheet = Sheet({ default: 'overlay' }).create<{ roomId: string }>(() => ({ roomId, onClose }) => {
  const dispatch = useDispatch();
  const data = useSelector(MiniMediaSelectors.selectMiniMediaCarouselData(roomId));
  const medias = data?.medias;
  const fetchAround = useCallback(
    (index: number) => {
      // An index beyond either end of the list finds no entry, and the empty array makes flatMap
      // drop it. The same happens while there is no data, so nothing is dispatched then.
      const messageIds = CarouselUtils.getIndexesToRender(index).flatMap((at) => medias?.[at]?.messageId ?? []);
      if (messageIds.length > 0) dispatch(actions.fetchUnknownMessages({ roomId, messageIds }));
    },
    [dispatch, roomId, medias],
  );
  // Has to stay below the hooks, which React needs in the same order at each render.
  if (!data) return null;
  return (
    <MediaCarousel
      items={data.medias}
      initialIndex={data.initialIndex}
      keyExtractor={getId}
      renderItem={(page) => <MiniMediaPage {...page} roomId={roomId} onClose={onClose} />}
      onFocusedChange={fetchAround}
      onClose={onClose}
    />
  );
});

/** The photos of a room's gallery or map. */
export function MiniMediaCarousel() {
  const carousel = useSelector(MiniMediaSelectors.selectMiniMediaCarousel);
  const sheet = useCarouselSheet(carousel.show);
  return carousel.show ? <MiniMediaCarouselSheet {...sheet} roomId={carousel.roomId} /> : null;
}
