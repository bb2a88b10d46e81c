import { Icon, type IconName, Spacing } from 'shared/uiKit';

type ReplyModuleIconProps = {
  /** Beside the bubble, or on its outer side where an answer is being written. */
  type: 'right' | 'reply';
  isReply: boolean;
  iconName: IconName | (string & {});
};

/** A small sign that belongs to a message. */
export const ReplyModuleIcon = ({ type, isReply, iconName }: ReplyModuleIconProps) => (
  <Icon
    name={iconName}
    size="MEDIUM"
    color="FONT_LOW_EMPHASIS"
    style={isReply === (type === 'right') ? { marginLeft: Spacing.S8 } : { marginRight: Spacing.S8 }}
  />
);
