import { UserPoolRole } from 'shared/core/domain/roles';
import { type ColorValue, Icon, Spacing } from 'shared/uiKit';

/** Marks a guest of the workspace. */
export const UserBadge = ({ userRole, badgeColor }: { userRole: UserPoolRole; badgeColor?: ColorValue }) =>
  userRole === UserPoolRole.EXTERNAL ? (
    <Icon name="shake-hands" size="MINI" color={badgeColor ?? 'ORANGE_BASIC'} style={{ marginRight: Spacing.S4 }} />
  ) : null;
