/*
 * Draws the buttons of a new room's form that open its schema panel and its checklist panel. Which
 * panel is open is held by the parent and passed down, so opening one closes the other. The schema
 * choice is written to the store for the room id, whereas the chosen checklist templates are
 * handed to the parent. The checklist button depends on the schema choice, and disappears when the
 * checkbox schema is switched off.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useRealtimeSchemaTemplates } from 'shared/components/modular/templates';
import type { RoomSchemaVisibility } from 'shared/core/domain/schema';
import { RoomSchemaVisibilityOptimisticSelector } from 'shared/core/modules/roomSchemaVisibility';
import { selectCheckboxSchema, selectPoolFolderSchemaCount } from 'shared/core/modules/schema';
import { ActionFooter, Spacing } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { EditSchemaVisibilityForRoom } from './EditSchemaVisibilityForRoom';
import { GroupButtonWithPanel, type OpenedPanel } from './GroupButtonWithPanel';
import { NewRoomTaskList } from './NewRoomTaskList';

/** What the last step of a new room can open. */
export const NewRoomPanel = { schemas: 'schemas', taskList: 'task-list' } as const;
/**
 * The union of the values above, 'schemas' | 'task-list', so a panel added to the object is added
 * to the type too.
 */
export type NewRoomPanel = (typeof NewRoomPanel)[keyof typeof NewRoomPanel];

type InForm = OpenedPanel<NewRoomPanel> & { poolId: string; roomId: string; portalHostname?: string };

type EditSchemaVisibilityProps = InForm & { roomSchemaVisibility: RoomSchemaVisibility };

function NewRoomEditSchemaVisibilityButtonWithPanel(props: EditSchemaVisibilityProps) {
  // What is left in panel is the open state, its setter and the host of the portal, which go on to
  // the button as they are.
  const { poolId, roomId, roomSchemaVisibility, ...panel } = props;
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  // The total, and also the number of enabled schemas when there is no whitelist. Out of five
  // schemas, no whitelist reads "5/5" and a whitelist of three reads "3/5".
  const count = useSelector(selectPoolFolderSchemaCount(poolId));
  return (
    <GroupButtonWithPanel
      {...panel}
      name="CreateRoomSchemas"
      panelIdentifier={NewRoomPanel.schemas}
      panelTitle={t('conversationFolder.schemas.conversationSchemas')}
      buttonText={t('newConversationFlow.schemasButtonLabel')}
      buttonIcon="settings-03"
      buttonDescription={`${roomSchemaVisibility.whitelist?.size ?? count}/${count}`}
      backgroundColor="BACKGROUND_STANDARD"
    >
      <View style={[styles.panel, { paddingBottom: bottom }]}>
        <EditSchemaVisibilityForRoom roomId={roomId} source="room_creation" />
        <ActionFooter actions={[{ text: t('next'), onPress: () => panel.setOpenedPanel(undefined) }]} />
      </View>
    </GroupButtonWithPanel>
  );
}

type NewRoomSchemaSectionProps = InForm & {
  schemaTemplateIds: readonly string[];
  setSchemaTemplateIds: (schemaTemplateIds: readonly string[]) => void;
};

/** What a new room offers to fill in, and the checklists that it begins with. */
export function NewRoomSchemaSection({
  schemaTemplateIds,
  setSchemaTemplateIds,
  ...inForm
}: NewRoomSchemaSectionProps) {
  const { poolId, roomId, ...panel } = inForm;
  const { t } = useTranslation();
  // Includes changes that are still pending, so the button's count and the checklist button follow
  // a toggle at once.
  const visibility = useSelector(RoomSchemaVisibilityOptimisticSelector.selectBuilt(roomId));
  const checkboxSchema = useSelector(selectCheckboxSchema(poolId));
  // Templates that aren't loaded yet count as none, so the button appears once there is at least
  // one.
  const hasTemplates = (useRealtimeSchemaTemplates()?.length ?? 0) > 0;
  // Has to stay below the hooks, since React needs the same ones to run on each render.
  if (!visibility) return null;
  // A pool without a checkbox schema has no checklists. With one, a missing whitelist means that
  // everything is allowed, hence true; an empty whitelist allows nothing.
  const hasChecklists = checkboxSchema !== undefined && (visibility.whitelist?.has(checkboxSchema.id) ?? true);
  return (
    <View style={styles.buttons}>
      <NewRoomEditSchemaVisibilityButtonWithPanel {...inForm} roomSchemaVisibility={visibility} />
      {hasChecklists && hasTemplates && (
        <GroupButtonWithPanel
          {...panel}
          name="CreateRoomTaskList"
          panelIdentifier={NewRoomPanel.taskList}
          buttonText={t('tasksList')}
          buttonIcon="check-done-01"
          buttonDescription={String(schemaTemplateIds.length)}
          backgroundColor="BACKGROUND_STANDARD"
        >
          <NewRoomTaskList
            schemaTemplateIds={schemaTemplateIds}
            onSubmit={setSchemaTemplateIds}
            onClose={() => panel.setOpenedPanel(undefined)}
          />
        </GroupButtonWithPanel>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ panel: { flex: 1 }, buttons: { gap: Spacing.S8 } });
