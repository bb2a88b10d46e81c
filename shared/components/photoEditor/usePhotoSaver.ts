import { usePictureCanvas } from 'platform/pictureCanvas';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import type { ImageSize } from 'shared/core/domain/attachment';
import { FileStorageError, fileAllocator } from 'shared/core/files';
import { showError } from 'shared/core/modules/alert';
import { getFontFile } from 'shared/uiKit/fonts';
import type { Engine } from './engine';
import { fontFamilies } from './tools';

const accessor = { name: 'PhotoEditor' };

const fonts = () => Object.fromEntries(fontFamilies.map((family) => [family, getFontFile(family)]));

/** Draws everything on the photo itself, as a new file. Answers nothing when that fails: people are told, and can go on. */
export function usePhotoSaver(engine: Engine, photo: string) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { drawJpeg, element } = usePictureCanvas();
  const [isSaving, setSaving] = useState(false);

  async function save(size: ImageSize): Promise<string | undefined> {
    setSaving(true);
    try {
      const picture = await drawJpeg({ photo, commands: await engine.renderDeclarative(size), fonts: fonts() });
      return await fileAllocator.permanentFromData('jpg', picture, accessor);
    } catch (error) {
      console.error('Cannot save an edited photo', error);
      const isFull = error instanceof FileStorageError;
      dispatch(
        showError({
          title: t('photoEditor.saveError'),
          message: t(isFull ? 'noSpaceLeft' : 'photoEditor.saveErrorHelper'),
        }),
      );
      return undefined;
    } finally {
      setSaving(false);
    }
  }
  return { save, isSaving, element };
}
