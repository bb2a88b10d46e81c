/*
 * Shows an action sheet for adding a folder to a room: one item leads to the sheet for a new
 * folder, the others each make one from a suggested category. A press on a suggestion marks it as
 * loading and sends the request; success closes the sheet, failure shows an alert and releases the
 * item.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { untilAnswered } from 'shared/core/backend/untilAnswered';
import type { Directory } from 'shared/core/domain/directory';
import type { AiDirectoryCategory } from 'shared/core/domain/pool';
import { showError } from 'shared/core/modules/alert';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { ActionSheet, ActionSheetContent, ActionSheetItem } from 'shared/uiKit';
import { getOfferedCategories } from './offeredCategories';

type AddDirectoryProps = {
  poolId: string;
  roomId: string;
  parentDirectoryId: string;
  categories: readonly AiDirectoryCategory[];
  /** Those whose names are taken. */
  directories: readonly Directory[];
  onOpenNewDirectorySheet: () => void;
};

function AddDirectory(props: AddDirectoryProps & { onClose: () => void }) {
  const { poolId, roomId, parentDirectoryId, categories, directories, onOpenNewDirectorySheet, onClose } = props;
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // The suggestion being made, or undefined. It's cleared after a failure only, since success
  // closes the sheet.
  const [addedCategoryId, setAddedCategoryId] = useState<string>();

  const add = useEnsureOnline(async (categoryId: string) => {
    setAddedCategoryId(categoryId);
    try {
      await untilAnswered(() => Api.addDirectoryFromAiCategory({ roomId, poolId, parentDirectoryId, categoryId }));
    } catch (error) {
      console.error('Error adding directory', error);
      dispatch(showError({ title: t('errorServer'), message: (error as Error).message }));
      setAddedCategoryId(undefined);
      // Without this return the sheet would close after a failure too. onClose stands after the
      // try, so that an error from it isn't reported as one of the server.
      return;
    }
    onClose();
  }, []);
  // preventAutoClose keeps the sheet there after a press on a suggestion, so that the item can
  // show its progress and the outcome decides whether to close.
  return (
    <ActionSheetContent>
      <ActionSheetItem icon="folder-fill" label={t('directoryActions.new')} onClick={onOpenNewDirectorySheet} />
      {getOfferedCategories(categories, directories).map(({ id, name }) => (
        <ActionSheetItem
          key={id}
          icon="star-06"
          label={name}
          loading={id === addedCategoryId}
          preventAutoClose
          onClick={() => void add(id)}
        />
      ))}
    </ActionSheetContent>
  );
}

/** Offers a new folder of any name, and those that the pool suggests. */
export const AddDirectoryActionSheet = ActionSheet().create<AddDirectoryProps>(() => AddDirectory);
