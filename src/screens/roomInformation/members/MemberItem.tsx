/*
 * Draws a member as a row with an icon, a name and, below it, details. MemberItem only shows the
 * row and passes its ref on to the list item. PressableMemberItem lays a press area around it,
 * which reports the press and then opens the contact sheet of the same user.
 */
import type { Ref } from 'react';
import type { View } from 'react-native';
import { UserContactInfoSheet } from 'shared/components/userContactInfoSheet';
import { trackEvent } from 'shared/core/runtime/analytics';
import { type AvatarProps, Pressable, ZSelectionListItemDetailed } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

type MemberItemProps = {
  userId: string;
  username: string;
  /** Under the name. */
  details?: string;
};

/**
 * Stands outside the component so that all rows share one object, instead of making a new one at
 * each render.
 */
const avatarProps: AvatarProps = { type: 'icon', name: 'user-01', size: 'small', backgroundColor: 'TRANSPARENT' };

export const MemberItem = ({ userId, username, details, ref }: MemberItemProps & { ref?: Ref<View> }) => (
  <ZSelectionListItemDetailed
    ref={ref}
    noPadding
    item={{ identifier: userId, label: username, icon: 'user-01', value: { avatarProps, details } }}
  />
);

/** A press tells how to reach the member. */
export function PressableMemberItem(props: MemberItemProps) {
  const sheet = UserContactInfoSheet.useOrphan({ userId: props.userId });
  const openSheet = () => {
    trackEvent({ eventName: 'Click On User Name', from: 'members_page' });
    sheet.open();
  };
  return (
    <Pressable
      accessibilityLabel={props.username}
      hitSlop={2}
      onPress={openSheet}
      style={dimmedWhilePressed(undefined)}
    >
      <MemberItem {...props} />
    </Pressable>
  );
}
