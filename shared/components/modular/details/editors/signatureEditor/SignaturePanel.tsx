/*
 * Chooses between showing a signature and asking for one: an attachment goes to the viewer, and
 * without it the sheet appears if there is an `onChange`. With neither, the content stays empty. A
 * lock adds a banner, hides the delete button and disables the sheet, but leaves the sheet
 * mounted, so a drawing that was begun outlasts it.
 */
import { StyleSheet, View } from 'react-native';
import { LockedAnswersBanner } from 'shared/components/modular/lockedAnswersBanner';
import type { Attachment } from 'shared/core/domain/attachment';
import type { SectionLockInfo } from 'shared/core/domain/schema';
import type { ModernFile } from 'shared/core/files';
import { ColorStyle, Spacing, useMaxSafeAreaInsets } from 'shared/uiKit';
import { SignatureSender } from './SignatureSender';
import { SignatureViewer } from './SignatureViewer';

type SignaturePanelProps = {
  /**
   * Once it's set, the viewer replaces the sheet, and a drawing that wasn't saved is gone with it.
   */
  attachment?: Attachment;
  /** Gets the new signature, or nothing to take it back. Without it the panel only shows. */
  onChange?: (file?: ModernFile) => void;
  sectionLockInfo: SectionLockInfo;
};

export function SignaturePanel({ attachment, onChange, sectionLockInfo }: SignaturePanelProps) {
  const { isLocked, lockedBy, lockedAt } = sectionLockInfo;
  const { bottom } = useMaxSafeAreaInsets({ bottom: Spacing.S16 });
  return (
    <View style={styles.panel}>
      {isLocked && <LockedAnswersBanner mode="singular" lockedBy={lockedBy} lockedAt={lockedAt} />}
      <View style={[styles.content, { paddingBottom: bottom }]}>
        {attachment ? (
          <SignatureViewer
            attachment={attachment}
            hideDeleteButton={isLocked || !onChange}
            onDelete={() => onChange?.()}
          />
        ) : (
          onChange && <SignatureSender disabled={isLocked} onChange={onChange} />
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  content: { flex: 1, padding: Spacing.S16 },
});
