import { useTranslation } from 'react-i18next';
import { useDispatch, useStore } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import {
  discardFile,
  type FileBucketSlice,
  removeFilesSenderBucket,
  selectFilesInSenderBucket,
} from 'shared/core/modules/fileBucket';
import { generateContextId } from 'shared/core/runtime/helpers';
import { navigationService } from 'src/navigation';
import { type KeptChoices, openCamera } from './openCamera';
import type { MediaSenderParams } from './types';

/** What the leave button and the phone's back button do. */
export function useLeave(params: MediaSenderParams): (choices?: KeptChoices) => void {
  const { context, shouldDeleteFilesOnBack, backButton } = params;
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const store = useStore<FileBucketSlice>();
  const id = generateContextId(context);
  const getBucket = () => selectFilesInSenderBucket(id)(store.getState());
  const throwAway = () => {
    const { list } = getBucket();
    dispatch(removeFilesSenderBucket({ id, emptyAll: true }));
    // Nobody else knows of them, and films fill a phone.
    for (const { path } of list) void discardFile(path);
    if (backButton === 'back') navigationService.goBack();
    else navigationService.replace(backButton.name, backButton.options);
  };
  return (choices = params) => {
    // Only the camera lets files wait. It shows them, and asks before it throws them away.
    if (!shouldDeleteFilesOnBack) return openCamera(context, choices);
    const { isReturn, list } = getBucket();
    // A notification may have led away from the camera, and these wait beside what was just chosen.
    const hasEarlierShots = list.length > 1 && list.some((file) => 'coordinatesRequestId' in file);
    if (isReturn || hasEarlierShots) {
      newConfirmationAlert({ title: t('confirmDeleteShotsTitle'), onConfirm: throwAway });
    } else throwAway();
  };
}
