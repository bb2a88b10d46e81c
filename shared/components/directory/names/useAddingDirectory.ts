import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { showError } from 'shared/core/modules/alert';
import { DirectorySelectors } from 'shared/core/modules/directory';
import { useBooleanState } from 'shared/uiKit/hooks';

/**
 * Whether somebody is naming a new folder in this one, and how to begin and to end that. Where folders take no others,
 * people learn it before they have thought of a name.
 */
export function useAddingDirectory(parentId: string): [isAdding: boolean, add: () => void, stopAdding: () => void] {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const isMaxDepth = useSelector(DirectorySelectors.selectDirectoryIsMaxDepth(parentId));
  const [isAdding, add, stopAdding] = useBooleanState();
  const refuse = () => void dispatch(showError({ title: t('directory.errorDepthExceeded') }));
  return [isAdding, isMaxDepth ? refuse : add, stopAdding];
}
