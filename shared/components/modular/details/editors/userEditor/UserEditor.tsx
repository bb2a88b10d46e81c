/*
 * Lets somebody fill in a user column from a list of people. The chosen ids are looked up through
 * the requirements context, useUserDropdownItems joins them with the pool's users, and ListEditor
 * shows the result. Nothing is written here: ListEditor gets all of the editor's props, setValue
 * among them.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { useMeshContext } from 'shared/uiKit/hooks';
import { ModularDisplayRequirementsContext } from '../../context';
import { EMPTY_LOCKED_RECORD_PLACEHOLDER } from '../helpers';
import { ListEditor, type ListEditorItem } from '../listEditor';
import type { ModularEditorProps } from '../types';
import { useUserDropdownItems } from './useUserDropdownItems';

/**
 * One array for every render without a value. A new one each time would change selectedUserIds,
 * and with it both the lookup below and the list of candidates would be worked out again.
 */
const nobody: readonly string[] = [];

export function UserEditor(props: ModularEditorProps<'user'>) {
  const { t } = useTranslation();
  const { editor, column } = props;
  const { currentUserId, poolId, getOrLoadUsers, isUserComing, getPoolUsers } = useMeshContext(
    ModularDisplayRequirementsContext,
  );
  const selectedUserIds = editor.value ?? nobody;
  const selectedUsers = useMemo(() => getOrLoadUsers(selectedUserIds), [getOrLoadUsers, selectedUserIds]);
  const candidates = useUserDropdownItems({
    selectedUserIds,
    selectedUsers,
    isUserComing,
    poolUsers: getPoolUsers(),
    currentUserId,
    poolId,
  });
  const items = useMemo(
    () =>
      candidates.map(
        ({ value, label }): ListEditorItem => ({
          identifier: value,
          label,
          icon: 'user-01',
          value: { pillIcon: 'user-01' },
        }),
      ),
    [candidates],
  );
  return (
    <ListEditor
      {...props}
      items={items}
      iconName={ZSchemaUtils.getIcon(column)}
      placeholder={editor.sectionLockInfo.isLocked ? EMPTY_LOCKED_RECORD_PLACEHOLDER : t('modularity.select')}
      searchPlaceholder={t('search')}
    />
  );
}
