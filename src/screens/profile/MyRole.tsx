/*
 * Writes one line with the translated name of the user's role.
 */
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { getRoleTranslation } from 'shared/core/domain/permissions';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectCurrentUserRole } from 'shared/core/modules/user';
import { Text } from 'shared/uiKit';

/** What the signed-in user may do in the current pool. */
export function MyRole() {
  const { t } = useTranslation();
  // The inner selector has to come first, because a role belongs to a pool: when the pool changes,
  // the outer one looks up the role there.
  const role = useSelector(selectCurrentUserRole(useSelector(selectCurrentPoolId)));
  return <Text color="FONT_LOW_EMPHASIS">{t('myProfile.loggedAs', { role: getRoleTranslation(t, role) })}</Text>;
}
