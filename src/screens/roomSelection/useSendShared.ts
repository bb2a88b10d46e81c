/*
 * Brings shared elements into the chosen room, along a path that the flow selects. Texts go
 * straight to followShare as the beginning of a message. Media and documents pass through
 * withCopies, which copies the files first and then gives the copies to the preview screen or to
 * sendFileMessage. Files that cannot be copied are left out and reported, and the others go on.
 */
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import { fileAllocator, isPhoneFull, type ModernFile } from 'shared/core/files';
import { showError } from 'shared/core/modules/alert';
import { addFilesSenderBucket } from 'shared/core/modules/fileBucket';
import { sendFileMessage } from 'shared/core/modules/sending';
import { uuid } from 'shared/core/runtime/device';
import { getExtension, type MediaSenderContext } from 'shared/core/runtime/helpers';
import { navigationService, useIsInFront } from 'src/navigation';
import { followShare } from 'src/screens/mediaSender/followShare';
import { ExternalElementHelpers } from './externalElements';
import type { SharedDetails } from './sharedDetails';

/** Whoever comes back chooses another room for the same files: each room gets copies of its own. */
async function copyFile(file: ModernFile): Promise<ModernFile> {
  // The extension comes from the file's name, not from its path. The size is read from the copy,
  // and the other properties are taken over from the original.
  const path = await fileAllocator.permanentCopy(file.path, { name: 'useSendShared' }, getExtension(file.filename));
  return { ...file, path, size: await fileAllocator.size(path) };
}

/** Gives the files that can be had, and says why there are no more. */
function useCopyFiles() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  return async (files: readonly ModernFile[]): Promise<readonly ModernFile[]> => {
    let isFull = false;
    // Each copy catches its own error, since a single rejection would otherwise fail Promise.all
    // for all files. The result keeps the order and length of files, with undefined for a failure,
    // and the lookup by index below relies on that.
    const copies = await Promise.all(
      files.map((file) =>
        copyFile(file).catch((error) => {
          console.error('Cannot copy a shared file', error);
          // Once true it stays true, whatever the later errors are.
          isFull ||= isPhoneFull(error);
          return undefined;
        }),
      ),
    );
    const missing = files.filter((_, index) => !copies[index]).map(({ filename }) => filename);
    // At most one alert appears. Without a full phone, a missing a.pdf and b.mp4 are told as
    // "a.pdf, b.mp4".
    if (isFull) {
      dispatch(showError({ title: t('errorSending'), message: t('noSpaceLeft') }));
    } else if (missing.length > 0) {
      dispatch(showError({ title: t('fileServiceUnreadableTitle'), message: missing.join(', ') }));
    }
    return copies.filter((copy) => copy !== undefined);
  };
}

/** Gives the function that brings what was shared into a room, and whether it's busy with the files. */
export function useSendShared({ flow, elements }: SharedDetails) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const copyFiles = useCopyFiles();
  const isInFront = useIsInFront();
  const [isBusy, setBusy] = useState(false);
  // A ref changes at once. A second tap before the next render would still see isBusy as false.
  const hasBegun = useRef(false);
  const files = elements.filter(ExternalElementHelpers.isFileExternalElement).map(({ file }) => file);

  /** Films take a while, in which somebody may tap once more or leave. */
  async function withCopies(use: (copies: readonly ModernFile[]) => void): Promise<void> {
    if (hasBegun.current) return;
    hasBegun.current = true;
    setBusy(true);
    const copies = await copyFiles(files);
    // Reached after failed copies too, as these come back left out and not as a rejection. Another
    // try is then possible.
    hasBegun.current = false;
    setBusy(false);
    // Nothing is opened or sent if no copy succeeded, or if the screen lost the front while the
    // files were copied.
    if (copies.length > 0 && isInFront()) use(copies);
  }

  function previewMedia(roomId: string): void {
    const context: MediaSenderContext = { type: 'shareExtension', roomId, optimisticId: uuid() };
    void withCopies((copies) => {
      dispatch(addFilesSenderBucket({ context, files: copies }));
      navigationService.navigate('ShareMediaSender', {
        context,
        allowAdd: false,
        shouldDeleteFilesOnBack: true,
        backButton: 'back',
        push: true,
      });
    });
  }

  function sendDocuments(roomId: string): void {
    const send = (copies: readonly ModernFile[]) => {
      // Each file becomes a message with an id of its own. All are dispatched before followShare
      // leaves the screen.
      for (const file of copies) dispatch(sendFileMessage({ roomId, optimisticId: uuid(), file }));
      followShare({ roomId, hasSent: true });
    };
    newConfirmationAlert({
      title: t('confirmSendDocumentTitle'),
      message: t('confirmSendDocumentMessage', { count: 1 }),
      confirmText: t('send'),
      style: 'default',
      // Copying starts with the consent, so declining leaves no copies behind.
      onConfirm: () => void withCopies(send),
    });
  }

  function beginMessage(roomId: string): void {
    const text = elements.filter(ExternalElementHelpers.isTextExternalElement).map((element) => element.text);
    // Several texts become one input, a line break between them: "Look" and "Here" fill two lines.
    const defaultInput = [InputPartitionHelper.textToInputPartition(text.join('\n'))];
    followShare({ roomId, defaultInput });
  }

  function sendTo(roomId: string): void {
    // Texts have to be handled first. They have no files, so the next check would drop them.
    if (flow === 'text') beginMessage(roomId);
    else if (files.length === 0) return;
    else if (flow === 'media') previewMedia(roomId);
    else sendDocuments(roomId);
  }
  return { sendTo, isBusy };
}
