/*
 * Shows all members of a room in a sliding panel, with a search field and a header that counts
 * them. The panel holds no state about being open: the parent sets isVisible and decides what
 * onClose and onEdit lead to.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useTrackPage } from 'shared/core/modules/tracking';
import { ColorStyle, DefaultLayoutHeader, HeaderIconButton, HideWhenKeyboard, SlidePanel } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { MembersWithSearch } from './Members';
import { useRoomMembers } from './useRoomMembers';

/**
 * The parent decides whether the user may edit; here isEditEnabled only shows or hides the button.
 */
type MembersPanelContentProps = { roomId: string; isEditEnabled: boolean; onClose: () => void; onEdit: () => void };

export function MembersPanelContent({ roomId, isEditEnabled, onClose, onEdit }: MembersPanelContentProps) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  // The header counts this full list while the search filters it further down. With 12 members and
  // a query that matches 2, the title still says 12.
  const members = useRoomMembers({ roomId });
  useTrackPage('RoomMembers', { identifier: roomId });
  return (
    <View style={[styles.panel, { paddingBottom: bottom }]}>
      <HideWhenKeyboard>
        <DefaultLayoutHeader
          headerTitle={t('newTicketMembersTitle', { count: members.length })}
          headerLeft={
            <HeaderIconButton
              id="ide2e-members-back"
              icon="chevron-left"
              accessibilityLabel={t('close')}
              onPress={onClose}
            />
          }
          headerRight={
            isEditEnabled && (
              <HeaderIconButton
                id="ide2e-members-edit"
                icon="edit-05"
                accessibilityLabel={t('edit')}
                onPress={onEdit}
              />
            )
          }
        />
      </HideWhenKeyboard>
      <MembersWithSearch items={members} />
    </View>
  );
}

type MembersPanelProps = MembersPanelContentProps & { portalHostname: string; isVisible: boolean };

/**
 * onClose stays within content because two places need it: the panel itself and the back button in
 * its header. Either way of closing thus reaches the same handler.
 */
export const MembersPanel = ({ portalHostname, isVisible, ...content }: MembersPanelProps) => (
  <SlidePanel name="RoomMembers" portalHostname={portalHostname} open={isVisible} onClose={content.onClose}>
    <MembersPanelContent {...content} />
  </SlidePanel>
);

const styles = StyleSheet.create({ panel: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
