/*
 * Puts a button beside the message field that opens an action sheet with the schemas enabled for
 * the room. NewRecordButton owns whether the sheet is open and passes its close function down,
 * while the content reads the schemas from the store and builds one option for each. Choosing an
 * option creates a record of that schema. If there are no options, the content shows either a
 * loader or a row saying so, depending on whether the schemas have been loaded.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { PromotionCard } from 'shared/components/modular/promotionCard';
import { useRegisterPagePosition } from 'shared/components/pagePosition';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { GuardHooks as Guard } from 'shared/core/modules/actor';
import { RoomOrCardSelectors, selectRoomTitle } from 'shared/core/modules/room';
import { selectPoolFolderSchemasEnabledForRoom } from 'shared/core/modules/roomSchemaVisibility';
import { selectAreSchemasLoaded } from 'shared/core/modules/schema';
import { trackEvent } from 'shared/core/runtime/analytics';
import {
  ActionSheetLayoutContent,
  ActionSheetOptionGroup,
  FreeActionSheet,
  Preloader,
  Spacing,
  Text,
  Trans,
} from 'shared/uiKit';
import { dismissNativeKeyboard } from 'shared/uiKit/hooks';
import { useNavigationService } from 'src/navigation';
import { ActionButton } from 'src/screens/conversation/composer/ActionButton';
import { useCreateRecord } from '../useCreateRecord';

type SchemasActionSheetContentProps = { roomId: string; onClose: () => void };

/** What can be filled in in the room. A press makes a new one and opens it. */
function SchemasActionSheetContent({ roomId, onClose }: SchemasActionSheetContentProps) {
  const { t } = useTranslation();
  // Without network, a room that was never opened here is only known by its card.
  const poolId = useSelector(RoomOrCardSelectors.selectRoomPoolId(roomId)) ?? '';
  const schemas = useSelector(selectPoolFolderSchemasEnabledForRoom(poolId, roomId));
  const createRecord = useCreateRecord(roomId, 'messages');
  // Tells a room that offers nothing from one whose schemas are still on their way. Options show
  // as soon as there are some, even before loading is done; an empty list shows the loader until
  // then and the row for nothing afterwards.
  const areSchemasLoaded = useSelector(selectAreSchemasLoaded(poolId));
  const options = schemas.map(({ id, name, icon }) => ({
    label: name,
    icon: ZSchemaUtils.getSchemaIconName(icon),
    // Closing the sheet isn't done here: the option group gets onClose for that.
    onPress: () => createRecord({ schemaId: id, schemaName: name }),
  }));
  const navigationService = useNavigationService();
  // Who may not choose what the room offers would find a list in which nothing can be changed.
  const mayChoose = Guard.use('Room.toggleSchemas');
  // Takes the place of the options when there are none. With the permission it leads to the screen
  // where the room's schemas are chosen; without it the row has no onPress and is only a message.
  const nothing = {
    label: t('schemasActionSheet.empty'),
    onPress: mayChoose ? () => navigationService.navigate('EditSchemaVisibilityForRoom', { roomId }) : undefined,
  };
  return (
    <ActionSheetLayoutContent
      header={
        <>
          <Text style={{ textAlign: 'center', padding: Spacing.S16 }} accessibilityRole="header">
            <Trans i18nKey="fillSchema" components={{ bold: <Text weight="bold" /> }} />
          </Text>
          <PromotionCard variant="library" source="room_info_tab" />
        </>
      }
    >
      {options.length > 0 || areSchemasLoaded ? (
        <ActionSheetOptionGroup options={options.length > 0 ? options : [nothing]} onClose={onClose} />
      ) : (
        <Preloader transparent style={{ padding: Spacing.S16 }} />
      )}
    </ActionSheetLayoutContent>
  );
}

/** Beside the field for messages: fills out a report without leaving the conversation. */
export function NewRecordButton({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  const [isOpen, setOpen] = useState(false);
  // Needed for the analytics event alone.
  const roomName = useSelector(selectRoomTitle(roomId));
  // The keyboard goes first, since the button sits beside the message field and the keyboard may
  // be up when it is pressed; left open, it would compete with the sheet for the same space.
  const open = () => {
    dismissNativeKeyboard();
    trackEvent({ eventName: 'Click On Form Button', room_id: roomId, room_name: roomName });
    setOpen(true);
  };
  // Shared by the sheet itself and by its content, so dismissing it and choosing an option end in
  // the same state.
  const close = () => setOpen(false);
  return (
    <View>
      <ActionButton
        ref={useRegisterPagePosition('NewRecord')}
        id="ide2e-schemas-action"
        icon="file-plus-02"
        accessibilityLabel={t('createNewObject')}
        onPress={open}
      />
      <FreeActionSheet open={isOpen} onClose={close}>
        <SchemasActionSheetContent roomId={roomId} onClose={close} />
      </FreeActionSheet>
    </View>
  );
}
