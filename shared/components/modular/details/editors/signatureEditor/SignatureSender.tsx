/*
 * Puts a title and the buttons to confirm and erase around the drawing sheet. The strokes belong
 * to the sheet: this side knows only whether there are any, and reaches the sheet through a ref to
 * save or reset it. Confirming waits for the file and hands it to `onSave`.
 */
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import type { ModernFile } from 'shared/core/files';
import { showError } from 'shared/core/modules/alert';
import { ActionFooter } from 'shared/uiKit';
import { type CanvasState, Drawing, type DrawingHandle } from './Drawing';
import { SignatureDisplayer } from './SignatureDisplayer';

type DrawingHolderProps = { title: string; onSave: (file: ModernFile) => void; disabled?: boolean };

/** A drawing that can be begun anew until it's right. */
export function DrawingHolder({ title, onSave, disabled = false }: DrawingHolderProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const drawing = useRef<DrawingHandle>(null);
  // Starts as a new sheet does, so there is nothing to confirm until the first stroke is reported.
  const [canvasState, setCanvasState] = useState<CanvasState>('empty');
  const [isSaving, setSaving] = useState(false);
  // Saving blocks the sheet and the erase button too, so the strokes stay as they are while the
  // file is made.
  const isBusy = disabled || isSaving;

  // Handles its own failures, which is why the button can ignore the promise. An error thrown by
  // `onSave` ends up in the same message.
  async function save(): Promise<void> {
    setSaving(true);
    try {
      const file = await drawing.current?.save();
      if (file) onSave(file);
    } catch (error) {
      // The drawing is still there.
      console.error('Cannot save a drawing', error);
      dispatch(showError({ title: t('unknown') }));
    } finally {
      // Also after a failure, so that the same drawing can be confirmed again.
      setSaving(false);
    }
  }
  const confirm = {
    text: t('signature.drawer.confirm'),
    disabled: disabled || canvasState === 'empty',
    loading: isSaving,
    style: { minHeight: 48 },
    onPress: () => void save(),
  };
  const erase = {
    text: t('signature.drawer.erase'),
    disabled: isBusy,
    style: { minHeight: 48 },
    onPress: () => drawing.current?.reset(),
  };
  return (
    <SignatureDisplayer
      title={title}
      footer={<ActionFooter noPadding direction="vertical-reversed" actions={[confirm, erase]} />}
    >
      <Drawing ref={drawing} disabled={isBusy} onStateChange={setCanvasState} />
    </SignatureDisplayer>
  );
}

/** Lets somebody sign with a finger. The app stands upright on every phone, and so does the signature. */
export function SignatureSender({ onChange, disabled }: { onChange: (file: ModernFile) => void; disabled?: boolean }) {
  const { t } = useTranslation();
  return <DrawingHolder title={t('signature.drawer.howToSign')} onSave={onChange} disabled={disabled} />;
}
