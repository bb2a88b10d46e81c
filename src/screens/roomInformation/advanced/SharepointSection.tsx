/*
 * Shows a card that opens the room's storage folder. One value, the url, decides whether the card
 * shows, whether the group is told, and where the tap leads.
 */
import { links } from 'platform/links';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { ActionCard } from 'shared/components/actionCard';
import type { Room } from 'shared/core/domain/room';
import { selectOnePool } from 'shared/core/modules/pool';
import { useDisplayed } from './CompactActionGroup';

type SharepointSectionProps = { room: Room; setDisplayed: () => void };

/** Leads to the folder to which the room's files are copied. */
export function SharepointSection({ room, setDisplayed }: SharepointSectionProps) {
  const { t } = useTranslation();
  const pool = useSelector(selectOnePool(room.poolId));
  // Both conditions must hold: a room that has a url still gets no card while its pool isn't
  // synchronized.
  const url = pool?.external?.microsoftStorage?.isSynchronized ? room.external?.microsoftStorage.url : undefined;
  useDisplayed(Boolean(url), setDisplayed);
  if (!url) return null;
  return (
    <ActionCard
      id="ide2e-sharepoint"
      text={t('menuSharepoint')}
      iconName="share-07"
      showBracket
      action={() => void links.open(url).catch(console.error)}
    />
  );
}
