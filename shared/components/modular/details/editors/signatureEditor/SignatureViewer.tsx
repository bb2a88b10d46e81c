/*
 * Shows a signature that has been given, with its date and a way to erase it. SignatureViewer
 * hands the picture, the date line and the delete button to SignatureDisplayer, which lays them
 * out. The button doesn't delete at once: it opens a dialog from useDeleteSignature, and the
 * caller's onDelete runs after that dialog is confirmed.
 */
import dayjs from 'dayjs';
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import type { Attachment } from 'shared/core/domain/attachment';
import { Button, Image, Text, ZDialog } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { SignatureDisplayer } from './SignatureDisplayer';

/** Asks before a signature is gone for good. */
export function useDeleteSignature(onDelete: () => void) {
  const { t } = useTranslation();
  // The state lives here, but the dialog shows up just where the caller renders the returned
  // element. Calling askDelete without rendering it has no visible effect.
  const [isOpen, askDelete, cancel] = useBooleanState();
  const confirm = () => {
    // Closes the dialog first, since onDelete may take away the component that holds this state.
    cancel();
    onDelete();
  };
  const dialog = (
    <ZDialog
      open={isOpen}
      onClose={cancel}
      title={t('signature.eraseDialog.title')}
      content={<Text>{t('signature.eraseDialog.content')}</Text>}
      actions={[
        { text: t('del'), destructive: true, onPress: confirm },
        { text: t('cancel'), onPress: () => cancel() },
      ]}
    />
  );
  return { dialog, askDelete };
}

export function SignatureDeleteButton({ onDelete }: { onDelete: () => void }) {
  const { t } = useTranslation();
  const { dialog, askDelete } = useDeleteSignature(onDelete);
  return (
    <>
      <Button
        variant="SECONDARY"
        destructive
        icon="trash-03"
        text={t('signature.viewer.erase')}
        style={styles.button}
        onPress={() => askDelete()}
      />
      {dialog}
    </>
  );
}

type SignatureViewerProps = {
  attachment: Attachment;
  hideDeleteButton?: boolean;
  signatureSize?: number;
  onDelete: () => void;
};

export function SignatureViewer({ attachment, hideDeleteButton, signatureSize, onDelete }: SignatureViewerProps) {
  const { t } = useTranslation();
  const { original, createdAt } = attachment;
  // Without hideDeleteButton the footer is shown. With it the footer is false, and onDelete is
  // never called from here.
  return (
    <SignatureDisplayer
      signatureSize={signatureSize}
      comment={t('signature.viewer.signedOn', { date: dayjs(createdAt).format('L LT') })}
      footer={!hideDeleteButton && <SignatureDeleteButton onDelete={onDelete} />}
    >
      <Image
        source={original.downloadUrl}
        preferredSize="large"
        contentFit="contain"
        alt={original.filename}
        style={styles.picture}
      />
    </SignatureDisplayer>
  );
}

const styles = StyleSheet.create({ button: { minHeight: 48 }, picture: { width: '100%', height: '100%' } });
