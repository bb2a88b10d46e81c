/*
 * Lists the rooms of a cluster as cards in the sliding panel, with their number in the title and a
 * row height that follows the font scale.
 */
import { useTranslation } from 'react-i18next';
import { getRoomCardHeight } from 'shared/components/roomCard';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { ClusterListPanel } from '../clusters/ClusterListPanel';
import type { ClusterPanel } from '../clusters/useClusterPanel';
import { SimpleRoomCard } from './SimpleRoomCard';

type RoomCardListForMapProps = ClusterPanel<RoomCard> & { onRowPress: (roomId: string) => void };

export function RoomCardListForMap({ onRowPress, ...panel }: RoomCardListForMapProps) {
  const { t } = useTranslation();
  return (
    <ClusterListPanel
      {...panel}
      name="MapRoomCards"
      title={t('roomsWithCount', { count: panel.items.length })}
      itemHeight={getRoomCardHeight(useFontScale())}
      renderItem={(roomCard) => (
        <SimpleRoomCard
          roomCard={roomCard}
          onPress={() => {
            // The room is handed on by its id before the panel closes. The cards stay in the
            // panel's state, so it doesn't empty while it slides away.
            onRowPress(roomCard.roomId);
            panel.onClose();
          }}
        />
      )}
    />
  );
}
