/*
 * Shows the step in which the fields of a new room are filled in and, for those who may, its
 * schemas are chosen. The layout subscribes to the room's schema visibility and mounts the form
 * once both the room and the pool's schema are in the store. The form's values come from one hook,
 * its sections from another, and useModularDetails turns the two into the elements of the scroll
 * view. The form's onSubmit is the same callback as the header's onClose, so both lead out the
 * same way.
 */
import { useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { KeyboardAwareScrollView } from 'shared/components/keyboardAwareScrollView';
import {
  DetailsSection,
  ModularDisplayExtendedRequirementsProvider,
  ModularDisplayRequirementsProvider,
  SectionHeader,
  useDefaultModularColumnContext,
  useModularDetails,
} from 'shared/components/modular/details';
import { NetworkBanner } from 'shared/components/networkBanner';
import { type NewRoomPanel, NewRoomSchemaSection } from 'shared/components/roomSchemas';
import type { Room } from 'shared/core/domain/room';
import { type RoomSchema, ZSchemaUtils } from 'shared/core/domain/schema';
import { GuardHooks } from 'shared/core/modules/actor';
import { selectRoom } from 'shared/core/modules/room';
import { RoomSchemaVisibilityActions } from 'shared/core/modules/roomSchemaVisibility';
import { selectRoomSchema } from 'shared/core/modules/schema';
import { ActionFooter, HideWhenKeyboard, Preloader } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { StepLayout } from '../StepLayout';
import { CreateRoomPanelEnum } from '../steps';
import { useDetailsForm } from './useDetailsForm';
import { useOfferedSections } from './useOfferedSections';

type FormProps = { room: Room; schema: RoomSchema; onSubmit: () => void; portalHostname?: string };

/** Signatures belong to records: the form has none to keep. */
const dropSignature = () => {};

/**
 * Needs a room and a schema that are there; RoomDetailsLayout sees to that, so the hooks in here
 * handle no missing ones.
 */
function DetailsForm({ room, schema, onSubmit, portalHostname }: FormProps) {
  const { t } = useTranslation();
  // Shared by the three parts below: the modular fields read and update its properties, the schema
  // section its template ids, and the footer calls its submit.
  const form = useDetailsForm(room, schema, onSubmit);
  // One value for the whole section, so opening a panel replaces the one before; undefined means
  // that none is open.
  const [openedPanel, setOpenedPanel] = useState<NewRoomPanel>();
  // Gets the properties of the room as stored, while the fields below show those of the form.
  const rootSection = useOfferedSections(schema, room.record.properties);
  const columns = useMemo(() => ZSchemaUtils.orderedColumns(rootSection), [rootSection]);
  // For nobody's role: a section that is locked here can only be unlocked once the room is complete.
  const lockLookup = useMemo(() => ZSchemaUtils.computeSchemaLockLookup(rootSection), [rootSection]);
  // Memoized so that the editors keep the same object until portalHostname changes.
  const editorContext = useMemo(
    () => ({ portalHostname, backgroundColor: 'BACKGROUND_STANDARD', isRoomCreation: true }) as const,
    [portalHostname],
  );
  const { ModularDetailsContextProvider, modularDetailsElements, scrollViewProps, topElement } = useModularDetails({
    id: room.id,
    testId: 'ide2e-newRoom',
    rootSection,
    recordProperties: form.recordProperties,
    updateRecord: form.updateRecord,
    updateRecordSignature: dropSignature,
    editorContext,
    columnsContext: useDefaultModularColumnContext(lockLookup, columns),
    // The banner of a locked record.
    offsetIndices: 1,
  });
  const mayToggleSchemas = GuardHooks.use('Room.toggleSchemas');
  // The View around topElement is rendered even when that is empty, so exactly one child precedes
  // modularDetailsElements, in keeping with offsetIndices: 1. Another child above them would need
  // a higher number.
  return (
    <View style={styles.fill}>
      <ModularDetailsContextProvider>
        <KeyboardAwareScrollView {...scrollViewProps}>
          <View>{topElement}</View>
          {modularDetailsElements}
          {mayToggleSchemas && (
            <DetailsSection>
              <SectionHeader title={t('newConversationFlow.schemasSectionLabel')} />
              <NewRoomSchemaSection
                poolId={room.poolId}
                roomId={room.id}
                schemaTemplateIds={form.schemaTemplateIds}
                setSchemaTemplateIds={form.setSchemaTemplateIds}
                portalHostname={portalHostname}
                openedPanel={openedPanel}
                setOpenedPanel={setOpenedPanel}
              />
            </DetailsSection>
          )}
        </KeyboardAwareScrollView>
      </ModularDetailsContextProvider>
      <HideWhenKeyboard>
        <ActionFooter actions={[{ text: t('createRoom.roomDetails.submit'), onPress: form.submit }]} />
      </HideWhenKeyboard>
    </View>
  );
}

type LayoutProps = { roomId: string; poolId: string; onSubmit: () => void; portalHostname?: string };

function RoomDetailsLayout({ roomId, poolId, ...form }: LayoutProps) {
  const dispatch = useDispatch();
  const schema = useSelector(selectRoomSchema(poolId));
  const room = useSelector(selectRoom(roomId));
  // Placed before the early return, so the subscription already runs while the preloader shows.
  // For another roomId, the cleanup ends the old subscription before the new one begins.
  useEffect(() => {
    dispatch(RoomSchemaVisibilityActions.subscribe({ roomId }));
    return () => {
      dispatch(RoomSchemaVisibilityActions.unsubscribe({ roomId }));
    };
  }, [dispatch, roomId]);
  // Should either go missing later, the form is unmounted, and local state such as the opened
  // panel is lost with it.
  if (!schema || !room) {
    return (
      <>
        <NetworkBanner />
        <Preloader absoluteFill transparent />
      </>
    );
  }
  return (
    <ModularDisplayRequirementsProvider>
      <ModularDisplayExtendedRequirementsProvider recordType="room">
        <DetailsForm room={room} schema={schema} {...form} />
      </ModularDisplayExtendedRequirementsProvider>
    </ModularDisplayRequirementsProvider>
  );
}

/**
 * Leaves out onSubmit because RoomDetails fills it with onClose itself.
 */
type RoomDetailsProps = Omit<LayoutProps, 'onSubmit'> & { onClose: () => void };

/** What else there is to say about the site, and what people fill in there. */
export function RoomDetails({ onClose, ...layout }: RoomDetailsProps) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  return (
    <StepLayout title={t('createRoom.roomDetails.title')} onClose={onClose} step={CreateRoomPanelEnum.DETAILS}>
      {/* A tap beside the fields ends the writing: the list that holds them sees to it. */}
      <View nativeID="new-room-panel" style={styles.fill}>
        <RoomDetailsLayout {...layout} onSubmit={onClose} />
        <View style={{ height: bottom }} />
      </View>
    </StepLayout>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
