/*
 * Draws the content of a selection row, without the press handling or the checker. One component
 * shows an optional icon and a label, the other an avatar with a label and a line of details,
 * which it reads from the item's untyped `value`. The helper at the end builds avatar props that
 * fit into that value.
 */
import type { Ref } from 'react';
import { View } from 'react-native';
import { Avatar, type AvatarProps } from '../avatar';
import { Icon, type IconProps } from '../icons';
import { useFontScale } from '../phone/textScale';
import { Text } from '../text';
import { Spacing } from '../theme';
import { rowStyles } from './rowStyles';
import type { SelectionListItem } from './types';

type ItemProps = { item: SelectionListItem; noPadding?: boolean };

type BasicItemProps = ItemProps & { leftIcon?: IconProps['name']; numberOfLines?: number };

export function ZSelectionListItemBasic({ item, leftIcon, noPadding, numberOfLines = 1 }: BasicItemProps) {
  // The item's own icon goes before the one given for the whole list.
  const icon = item.icon || leftIcon;
  return (
    <View style={[rowStyles.line, !noPadding && rowStyles.linePadding]}>
      {icon && <Icon name={icon} style={{ marginRight: Spacing.S8 }} />}
      <Text numberOfLines={numberOfLines} style={[rowStyles.text, rowStyles.label]}>
        {item.label}
      </Text>
    </View>
  );
}

/**
 * The shape that `value` must have for the detailed row. The cast below doesn't check it.
 */
type Details = { avatarProps?: AvatarProps; details?: string };

/** A row for a person or a room. */
export function ZSelectionListItemDetailed({ item, noPadding, ref }: ItemProps & { ref?: Ref<View> }) {
  // At a font scale of 1.3 the label may take two lines, while the details stay at one.
  const numberOfLines = useFontScale() > 1 ? 2 : 1;
  // Without a value the row's content is empty, label included. Destructuring undefined below
  // would throw.
  if (!item.value) return null;
  const { avatarProps, details } = item.value as Details;
  return (
    <View ref={ref} style={[rowStyles.line, !noPadding && rowStyles.linePadding]}>
      {avatarProps && (
        <View style={{ marginRight: Spacing.S12 }}>
          <Avatar {...avatarProps} />
        </View>
      )}
      <View style={rowStyles.column}>
        <Text numberOfLines={numberOfLines} style={rowStyles.text}>
          {item.label}
        </Text>
        {details ? (
          <Text numberOfLines={1} size="MEDIUM" color="FONT_LOW_EMPHASIS" style={rowStyles.text}>
            {details}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

/** The picture where there is one, else the initials, else an icon. */
export function generateAvatarProps(uri?: string, initials?: string): AvatarProps {
  // An empty `uri` counts as none: `('', 'AB')` gives the initials.
  if (uri) return { type: 'image', source: { uri } };
  return initials ? { type: 'initials', initials } : { type: 'icon', name: 'user-01' };
}
