/*
 * Turns the kind of a room into an avatar. The kind decides the background and the icon, an emoji
 * takes the place of the icon but keeps the background, and one small indicator may sit at the
 * bottom.
 */
import { memo } from 'react';
import { Avatar, type AvatarProps, Color, opacify } from 'shared/uiKit';
import { RoomCardType } from './utils';

/**
 * Looked up by kind without a fallback, so a kind with no entry would break the destructuring in
 * the component.
 */
const looks = {
  [RoomCardType.EVERYONE]: { icon: 'home-smile', backgroundColor: Color.BLUE_COOL },
  [RoomCardType.EXTERNAL]: { icon: 'shake-hands', backgroundColor: opacify(Color.ORANGE_BASIC, 0.15) },
  [RoomCardType.DEFAULT]: { icon: 'message-circle-01', backgroundColor: Color.BLUE_COOL },
} as const;

type RoomAvatarProps = Pick<AvatarProps, 'size'> & {
  roomCardType: RoomCardType;
  /**
   * An empty string counts as no emoji, and the icon of the kind shows instead.
   */
  emoji?: string;
  withPrivateIndicator?: boolean;
  /** Says that a press leads to the room. Takes the place of the other one. */
  withNavigationIndicator?: boolean;
};

/** The round picture of a room. */
export const RoomAvatar = memo(function RoomAvatar({
  roomCardType,
  emoji,
  size,
  withPrivateIndicator = false,
  withNavigationIndicator = false,
}: RoomAvatarProps) {
  const { icon, backgroundColor } = looks[roomCardType];
  // With both flags set the arrow wins. With neither the expression is false, which is turned into
  // undefined below because the prop takes an icon name or nothing.
  const indicator = withNavigationIndicator ? 'arrow-narrow-up-right' : withPrivateIndicator && 'lock-03-fill';
  return (
    <Avatar
      {...(emoji ? { type: 'emoji', emoji } : { type: 'icon', name: icon, color: 'FONT_HIGH_EMPHASIS' })}
      backgroundColor={backgroundColor}
      size={size}
      bottomIndicatorIconName={indicator || undefined}
    />
  );
});
