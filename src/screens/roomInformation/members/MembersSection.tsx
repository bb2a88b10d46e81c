/*
 * Shows the first members of a room within its information, with actions to edit, invite and see
 * all. Which panel is open belongs to the parent: the section asks for 'members' or 'editMembers'
 * through setOpenedPanel and draws both panels by openedPanel. It keeps only where the editor was
 * opened from, so that closing it can lead back there, and whether an invitation is going on.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { InviteRoomMemberFlow } from 'shared/components/invitationDialog';
import { DetailsSection, SectionHeader } from 'shared/components/modular/details';
import type { Room } from 'shared/core/domain/room';
import { GuardHooks } from 'shared/core/modules/actor';
import { selectRoomTitle } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Button, Spacing } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import type { ConversationDetailsPanel } from 'src/screens/conversation/types';
import { CompactAction, CompactActionGroup } from '../advanced/CompactActionGroup';
import { EditMembersPanel } from './EditMembersOfRoom';
import { Members } from './Members';
import { MembersPanel } from './MembersPanel';
import { useRoomMembers } from './useRoomMembers';

/**
 * The title still counts everybody: of 11 members the section shows 10, says 11 and offers the
 * button for the rest.
 */
const MOST_IN_SECTION = 10;

type MembersSectionProps = {
  room: Room;
  portalHostname: string;
  openedPanel?: ConversationDetailsPanel;
  setOpenedPanel: (panel?: ConversationDetailsPanel) => void;
  onPanelClose: () => void;
};

/** Who is in the room, for a web app: there the list and its editor are panels of the room's information. */
export function MembersSection({
  room,
  portalHostname,
  openedPanel,
  setOpenedPanel,
  onPanelClose,
}: MembersSectionProps) {
  const { t } = useTranslation();
  const { id: roomId } = room;
  const title = useSelector(selectRoomTitle(roomId)) ?? '';
  const members = useRoomMembers({ roomId });
  const isForEverybody = room.type === 'everyone';
  // The hook stands left of the && so that it runs at each render. The other way round it would be
  // skipped in a room for everybody, and a change of the room's type would upset the order of
  // hooks.
  const mayEdit = GuardHooks.use('Room.editMembers') && !isForEverybody;
  const mayInvite = GuardHooks.use('Room.inviteMembers') && !isForEverybody;
  const [isInviting, startInviting, stopInviting] = useBooleanState();
  /** From where the members are edited: that panel is still there below. */
  const [returnPanel, setReturnPanel] = useState<ConversationDetailsPanel>();

  const seeAll = () => {
    trackEvent({ eventName: 'View Room Members', room_id: roomId, room_name: title, source: 'room_info_tab' });
    setOpenedPanel('members');
  };
  const edit = (source: 'room_info_tab' | 'members_header') => {
    trackEvent({ eventName: 'View Room Edit Members', room_id: roomId, room_name: title, source });
    // openedPanel still has its value from before the edit: 'members' when the press came from the
    // list's header, undefined when it came from the section with no panel open. closeEditor
    // chooses its way by that.
    setReturnPanel(openedPanel);
    setOpenedPanel('editMembers');
  };
  const closeEditor = () => {
    // Without a panel to return to, closing is left to the parent, which is expected to clear
    // openedPanel.
    if (!returnPanel) return onPanelClose();
    setOpenedPanel(returnPanel);
    // Has to be cleared, since the list counts as visible while this is 'members'. Left as it was,
    // the list would stay open even after the parent had cleared openedPanel.
    setReturnPanel(undefined);
  };
  // While the editor is open over the list, openedPanel is 'editMembers' and returnPanel is
  // 'members', so both panels are visible. Leaving the editor then uncovers a list that was never
  // closed.
  return (
    <DetailsSection>
      <SectionHeader
        titleElementId="conversation-infos-members-title"
        title={`${t('members')} ( ${members.length} )`}
      />
      <View style={styles.content}>
        <CompactActionGroup>
          {mayEdit && (
            <CompactAction
              testID="ide2e-open-select-room-members"
              text={t('menuMembers')}
              icon="edit-02"
              onPress={() => edit('room_info_tab')}
            />
          )}
          {mayInvite && <CompactAction text={t('inviteNewMember')} icon="user-plus-01" onPress={startInviting} />}
        </CompactActionGroup>
        {members.length > 0 && <Members isScrollDisabled items={members.slice(0, MOST_IN_SECTION)} />}
        {members.length > MOST_IN_SECTION && (
          <Button variant="QUATERNARY" size="SMALL" alignContent="left" text={t('seeAll')} onPress={seeAll} />
        )}
      </View>
      <MembersPanel
        roomId={roomId}
        portalHostname={portalHostname}
        isVisible={openedPanel === 'members' || returnPanel === 'members'}
        isEditEnabled={mayEdit}
        onClose={onPanelClose}
        onEdit={() => edit('members_header')}
      />
      {!isForEverybody && (
        <>
          <EditMembersPanel
            room={room}
            portalHostname={portalHostname}
            isVisible={openedPanel === 'editMembers'}
            onClose={closeEditor}
          />
          <InviteRoomMemberFlow open={isInviting} onClose={stopInviting} roomId={roomId} source="room" />
        </>
      )}
    </DetailsSection>
  );
}

const styles = StyleSheet.create({ content: { gap: Spacing.S8 } });
