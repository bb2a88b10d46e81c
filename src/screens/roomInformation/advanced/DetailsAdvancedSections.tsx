import { useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { DetailsSection, SectionHeader, SectionSpacer } from 'shared/components/modular/details';
import { RoomCardFollower } from 'shared/components/roomCard';
import type { Room } from 'shared/core/domain/room';
import { DeleteSection } from '../deletion/DeleteSection';
import { ArchiveSection, JoinLeaveSection, PinningSection, VisibilitySwitch } from './actions';
import { CompactActionGroup } from './CompactActionGroup';
import { NotificationSection } from './NotificationSection';
import { SharepointSection } from './SharepointSection';

function useDisplayFlag() {
  const [isDisplayed, setFlag] = useState(false);
  return [isDisplayed, useCallback(() => setFlag(true), [])] as const;
}

type DetailsAdvancedSectionsProps = { room: Room; portalHostname: string };

/**
 * What can be done with a room, beyond its record. Each section shows by rules of its own. A group without any is
 * hidden, and yet there: its sections may have something to show later.
 */
export function DetailsAdvancedSections({ room, portalHostname }: DetailsAdvancedSectionsProps) {
  const { t } = useTranslation();
  const [hasCards, showCards] = useDisplayFlag();
  const [hasActions, showActions] = useDisplayFlag();
  return (
    <>
      {/* Opened by a link, the room may be one that the lists have yet to reach. Its card says whether it's pinned. */}
      <RoomCardFollower roomId={room.id} />
      <View style={!hasCards && styles.hidden}>
        <DetailsSection>
          <SectionHeader title={t('roomAdvancedSectionTitle')} />
          <SharepointSection room={room} setDisplayed={showCards} />
          <NotificationSection
            poolId={room.poolId}
            roomId={room.id}
            portalHostname={portalHostname}
            setDisplayed={showCards}
          />
        </DetailsSection>
      </View>
      {hasCards && hasActions && <SectionSpacer />}
      <View style={!hasActions && styles.hidden}>
        <DetailsSection>
          <CompactActionGroup>
            <VisibilitySwitch room={room} setDisplayed={showActions} />
            <PinningSection roomId={room.id} setDisplayed={showActions} />
            <ArchiveSection room={room} setDisplayed={showActions} />
            <JoinLeaveSection room={room} setDisplayed={showActions} />
            <DeleteSection room={room} setDisplayed={showActions} />
          </CompactActionGroup>
        </DetailsSection>
      </View>
    </>
  );
}

const styles = StyleSheet.create({ hidden: { display: 'none' } });
