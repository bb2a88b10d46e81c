/*
 * Lays out a room's details in one scrolling column: the record in the middle, with sections for
 * quick access, members and further actions around it. Infos sets up the providers, then
 * ContentOfKnownRoom waits for the room and the root section of its schema, and only then does
 * Content render. Which panel is open is kept by the caller and handed down, so the record, the
 * members and the report all work on the same value.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { KeyboardAwareScrollView } from 'shared/components/keyboardAwareScrollView';
import {
  ModularDisplayExtendedRequirementsProvider,
  ModularDisplayRequirementsProvider,
  SectionSpacer,
} from 'shared/components/modular/details';
import type { Room } from 'shared/core/domain/room';
import type { SchemaSection } from 'shared/core/domain/schema';
import { selectRoom, subscribeToRoomUsers, unsubscribeFromRoomUsers } from 'shared/core/modules/room';
import { selectSchemaRootSection } from 'shared/core/modules/schema';
import { isNative } from 'shared/core/runtime/isNative';
import { ColorStyle, withDependencyWrapper } from 'shared/uiKit';
import type { ConversationDetailsPanel } from 'src/screens/conversation/types';
import { RoomReportSection } from 'src/screens/records/folder/report';
import { DetailsAdvancedSections } from './advanced';
import { InfosLoader } from './InfosLoader';
import { MembersSection } from './members/MembersSection';
import { QuickAccessSection } from './QuickAccessSection';
import { useModularRoomDetails } from './record/useModularRoomDetails';

type InfosProps = {
  roomId: string;
  /** Of the workspace's rooms. */
  schemaId: string;
  openedPanel?: ConversationDetailsPanel;
  setOpenedPanel: (panel?: ConversationDetailsPanel) => void;
  /**
   * The record and the members call this when their panel closes. The report section gets
   * setOpenedPanel alone.
   */
  closePanel: () => void;
  isStickyPanel: boolean;
  portalHostname: string;
};

/** The sections below tell what the user may do by who is in the room. */
function useLiveRoomUsers(roomId: string): void {
  const dispatch = useDispatch();
  // The cleanup keeps the id it was made with. When roomId goes from A to B, the order is:
  // subscribe to A, unsubscribe from A, subscribe to B. Leaving out the cleanup would keep A
  // subscribed after the screen has moved on.
  useEffect(() => {
    dispatch(subscribeToRoomUsers({ roomId }));
    return () => {
      dispatch(unsubscribeFromRoomUsers({ roomId }));
    };
  }, [dispatch, roomId]);
}

type ContentProps = InfosProps & { room: Room; rootSection: SchemaSection };

function Content({ room, rootSection, schemaId, portalHostname, ...panels }: ContentProps) {
  const { openedPanel, setOpenedPanel, closePanel, isStickyPanel } = panels;
  useLiveRoomUsers(room.id);
  const { ModularDetailsContextProvider, modularDetailsElements, scrollViewProps, topElement } = useModularRoomDetails({
    id: 'ide2e-conversation-detail-drawer',
    schemaId,
    room,
    rootSection,
    portalHostname,
    isStickyPanel,
    openedPanel,
    onPanelClose: closePanel,
    // What stands above the record is one element.
    offsetIndices: 1,
  });
  // The first child of the scroll view is a single View on every platform, even where quick access
  // is left out, and offsetIndices above counts on that: another element beside it would need a
  // higher number. Members are listed here only off native, as the native quick access has a
  // button that leads to them. The report section stands outside the scroll view, so it doesn't
  // scroll along.
  return (
    <>
      <ModularDetailsContextProvider>
        <KeyboardAwareScrollView {...scrollViewProps} style={styles.scroll}>
          <View>
            {isNative() && (
              <>
                <QuickAccessSection room={room} />
                <SectionSpacer />
              </>
            )}
            {topElement}
          </View>
          {modularDetailsElements}
          {!isNative() && (
            <>
              <MembersSection
                room={room}
                portalHostname={portalHostname}
                openedPanel={openedPanel}
                setOpenedPanel={setOpenedPanel}
                onPanelClose={closePanel}
              />
              <SectionSpacer />
            </>
          )}
          <DetailsAdvancedSections room={room} portalHostname={portalHostname} />
        </KeyboardAwareScrollView>
      </ModularDetailsContextProvider>
      <RoomReportSection
        roomId={room.id}
        openedPanel={openedPanel}
        setOpenedPanel={setOpenedPanel}
        portalHostname={portalHostname}
      />
    </>
  );
}

const ContentOfKnownRoom = withDependencyWrapper<InfosProps, Pick<ContentProps, 'room' | 'rootSection'>>(
  Content,
  ({ roomId, schemaId }) => {
    // Both selectors run before the check, which keeps the order of hooks the same on each render.
    // If either value is missing the result is falsy, so Content can rely on having both.
    const room = useSelector(selectRoom(roomId));
    const rootSection = useSelector(selectSchemaRootSection(schemaId));
    return room && rootSection && { room, rootSection };
  },
  { Fallback: InfosLoader },
);

/** All there is to know about a room, and to change. */
export const Infos = (props: InfosProps) => (
  <ModularDisplayRequirementsProvider>
    <ModularDisplayExtendedRequirementsProvider recordType="room">
      <ContentOfKnownRoom {...props} />
    </ModularDisplayExtendedRequirementsProvider>
  </ModularDisplayRequirementsProvider>
);

const styles = StyleSheet.create({ scroll: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_STANDARD } });
