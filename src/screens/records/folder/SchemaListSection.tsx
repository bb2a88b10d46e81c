/*
 * Draws the section of a room's page that lists its schemas, between a title and a promotion card.
 * It decides where presses lead: a schema opens the ModularFolders route for this room and schema,
 * the header's button the route for choosing which schemas show.
 */
import { useTranslation } from 'react-i18next';
import { DetailsSection, SectionHeader, SectionHeaderLabelButton } from 'shared/components/modular/details';
import { PromotionCard } from 'shared/components/modular/promotionCard';
import { GuardHooks } from 'shared/core/modules/actor';
import { useNavigationService } from 'src/navigation';
import { ModularSchemaList } from './ModularSchemaList';

/** What can be filled in in the room, and for those who may the way to choose it. */
export function SchemaListSection({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  // Governs the header's button alone; the list below is shown either way.
  const mayChoose = GuardHooks.use('Room.toggleSchemas');
  return (
    <DetailsSection>
      <SectionHeader title={t('worksiteFolder.formsSectionTitle')} titleElementId="room-schema-section">
        {mayChoose && (
          <SectionHeaderLabelButton
            label={t('conversationFolder.schemas.showOrHide')}
            onPress={() => navigationService.navigate('EditSchemaVisibilityForRoom', { roomId })}
          />
        )}
      </SectionHeader>
      <ModularSchemaList
        roomId={roomId}
        onPress={(schemaId) => navigationService.navigate('ModularFolders', { roomId, schemaId })}
      />
      <PromotionCard variant="library" source="room_info_tab" withBorderRadius />
    </DetailsSection>
  );
}
