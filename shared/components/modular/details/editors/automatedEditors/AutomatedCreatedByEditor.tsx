/*
 * Shows a record's creator as a pill that can't be edited. The id comes from the record, and the
 * label is worked out from the users that the display context knows or loads.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { Pill } from 'shared/components/pills';
import { useMeshContext } from 'shared/uiKit/hooks';
import { ModularDisplayRequirementsContext } from '../../context';
import type { ModularEditorProps } from '../types';
import { getFriendlyUserLabel } from '../userEditor';
import { valueRow } from './valueRow';

/** Who made the record. */
export function AutomatedCreatedByEditor({ editor }: ModularEditorProps<'automatedCreatedBy'>) {
  const { t } = useTranslation();
  const { currentUserId, poolId, getOrLoadUsers, isUserComing, getPoolUsers } = useMeshContext(
    ModularDisplayRequirementsContext,
  );
  // The value is a list, of which the first id counts. A missing or empty list leaves the pill
  // without text.
  const userId = editor.value?.[0];
  const label = useMemo(() => {
    if (userId === undefined) return '';
    // Pool users are spread last, so they win over a loaded user with the same id.
    const users = { ...getOrLoadUsers([userId]), ...getPoolUsers() };
    return getFriendlyUserLabel({ userId, currentUserId, poolId, users, isUserComing, t });
  }, [userId, currentUserId, poolId, getOrLoadUsers, isUserComing, getPoolUsers, t]);
  return (
    <View style={valueRow}>
      <Pill size="medium" icon="user-01" content={label} />
    </View>
  );
}
