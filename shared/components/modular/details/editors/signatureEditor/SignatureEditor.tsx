/*
 * Shows a signature with its date, or an empty picture, and opens a panel to look at it or to
 * sign. The panel's abilities follow from its props: an attachment to view, a `change` callback
 * where the record can keep a signature, and the lock of the section. A new file, or nothing for a
 * removal, goes from the panel through `change` to the editor's `setValue`, and the box then
 * follows `editor.value`.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { EmptySignature as EmptySignaturePicture } from 'shared/assets/images/EmptySignature';
import type { Attachment } from 'shared/core/domain/attachment';
import type { ModernFile } from 'shared/core/files';
import { ColorStyle, Pressable, Radius, SlidePanel, Spacing, Text } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { ModularDisplayExtendedRequirementsContext } from '../../context';
import { AddButton } from '../AddButton';
import { ImagePreviewSquare } from '../attachmentEditor';
import type { ModularEditorProps } from '../types';
import { SignaturePanel } from './SignaturePanel';

type SignaturePreviewProps = { attachment: Attachment; onSignaturePress: () => void };

/**
 * The picture takes presses of its own, apart from whatever surrounds the preview, so it needs the
 * handler as well.
 */
export function SignaturePreview({ attachment, onSignaturePress }: SignaturePreviewProps) {
  const { t } = useTranslation();
  // The date of signing is the `createdAt` of the attachment; there is no separate one.
  const { original, createdAt } = attachment;
  return (
    <View style={styles.preview}>
      <ImagePreviewSquare
        downloadUrl={original.downloadUrl}
        preferredSize="thumbnail"
        contentFit="contain"
        backgroundColor="BACKGROUND_LIGHT"
        accessibilityLabel={original.filename}
        onPress={onSignaturePress}
      />
      <View style={styles.signedOn}>
        <Text size="MEDIUM" color="FONT_MEDIUM_EMPHASIS">
          {t('modularity.signedOn')}
        </Text>
        <Text>{dayjs(createdAt).format('L - LT')}</Text>
      </View>
    </View>
  );
}

export const EmptySignature = () => <EmptySignaturePicture width={128} height={32} style={styles.empty} />;

/** Shows who has signed, and when. A panel over the screen has the room to sign. */
export function SignatureEditor({ editor, column, testID }: ModularEditorProps<'signature'>) {
  // What is read and what is written differ: `value` is the stored attachment, while `setValue`
  // gets a new file.
  const { label, disabled, value, setValue, context, sectionLockInfo } = editor;
  const { isLocked } = sectionLockInfo;
  // Only reports have a place for signatures. The information of a conversation would lose them.
  const isKept = useMeshContext(ModularDisplayExtendedRequirementsContext, (needs) => needs.recordType !== 'room');
  // Without a signature, a locked section or a room's record leaves the box disabled and hides the
  // add button. With one, the box can be pressed in both cases, just to look at it.
  const mayAdd = !value && !isLocked && isKept;
  // Undefined until the first opening, so a form doesn't mount a panel for each signature. Once
  // opened, the panel stays mounted and only its `open` changes.
  const [panel, setPanel] = useState<'open' | 'closed'>();
  // Serves the box, the picture in it and the add button. Setting 'open' a second time changes
  // nothing, so it doesn't matter if one press reaches two of them.
  const open = () => setPanel('open');
  const close = () => setPanel('closed');
  // Where a colleague takes back the signature that somebody looks at, nothing is left to show. Whoever signs stays: the
  // panel tells them who has locked the section, and their drawing may be wanted once it's open again.
  if (panel === 'open' && !value && !isKept) close();

  // Called without a file it takes the signature back, as `setValue` then gets undefined. The
  // panel closes in both cases, without waiting for an outcome of `setValue`.
  function change(file?: ModernFile): void {
    setValue?.(file);
    close();
  }
  return (
    <View>
      <Pressable
        accessibilityLabel={label}
        disabled={!value && !mayAdd}
        style={dimmedWhilePressed(styles.box)}
        onPress={open}
      >
        {value ? <SignaturePreview attachment={value} onSignaturePress={open} /> : <EmptySignature />}
      </Pressable>
      {mayAdd && <AddButton id={`${testID}-${column.key}`} icon="edit-04" disabled={disabled} onPress={open} />}
      {panel && (
        <SlidePanel
          name="SignatureEditor"
          title={column.name}
          open={panel === 'open'}
          onClose={close}
          portalHostname={context.portalHostname}
        >
          <SignaturePanel
            attachment={value ?? undefined}
            onChange={isKept ? change : undefined}
            sectionLockInfo={sectionLockInfo}
          />
        </SlidePanel>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    minHeight: 65,
    justifyContent: 'center',
    padding: Spacing.S8,
    borderRadius: Radius.SMALL,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  preview: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  signedOn: { flex: 1, gap: Spacing.S4 },
  empty: { alignSelf: 'center' },
});
