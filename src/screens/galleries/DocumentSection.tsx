/*
 * Shows a card with the number of documents in a room, which opens the gallery `DocumentGallery`
 * for that room. The number comes from the store, so the card follows it as it changes.
 */
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { ActionCard } from 'shared/components/actionCard';
import { useLiveMiniMedias } from 'shared/components/gallery';
import { DetailsSection, SectionHeader } from 'shared/components/modular/details';
import { MiniMediaSelectors } from 'shared/core/modules/miniMedia';
import { useNavigationService } from 'src/navigation';

/** Leads from a room's folder to its documents. */
export function DocumentSection({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  useLiveMiniMedias(roomId);
  // Counts documents only, so photos don't add to it. It is turned into text for the card, where a
  // room without documents shows "0".
  const count = useSelector(MiniMediaSelectors.selectMiniMediasCount(roomId, ['document']));
  return (
    <DetailsSection>
      <SectionHeader title={t('documents')} titleElementId="room-directory-section" />
      <ActionCard
        text={t('worksiteFolder.allDocuments')}
        iconName="file-04"
        description={String(count)}
        showBracket
        action={() => navigationService.navigate('DocumentGallery', { roomId })}
      />
    </DetailsSection>
  );
}
