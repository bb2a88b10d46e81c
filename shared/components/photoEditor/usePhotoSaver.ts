/*
 * Turns the engine's drawing into a new JPEG file. The engine gives its commands in the measure of
 * the photo, the picture canvas draws them over it with the fonts that they name, and the file
 * allocator stores the result. A failure at any of these steps ends in one alert and an undefined
 * path.
 */
import { type DrawCommand, type FontFiles, usePictureCanvas } from 'platform/pictureCanvas';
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

/** Those that something is written in. */
function findFonts(commands: readonly DrawCommand[]): FontFiles {
  const fonts = commands.filter(([name]) => name === 'font').map(([, font]) => String(font));
  // The space before the name matters: "48px Apercu-Bold" ends with " Apercu-Bold" but not with "
  // Apercu", so only the bold file is taken along.
  const families = fontFamilies.filter((family) => fonts.some((font) => font.endsWith(` ${family}`)));
  return Object.fromEntries(families.map((family) => [family, getFontFile(family)]));
}

/** Draws everything on the photo itself, as a new file. Answers nothing when that fails: people are told, and can go on. */
export function usePhotoSaver(engine: Engine, photo: string) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { drawJpeg, element } = usePictureCanvas();
  const [isSaving, setSaving] = useState(false);

  async function save(size: ImageSize): Promise<string | undefined> {
    setSaving(true);
    try {
      const commands = await engine.renderDeclarative(size);
      const picture = await drawJpeg({ photo, commands, fonts: findFonts(commands) });
      // Awaited here, so that a failure to store the file also reaches the catch below.
      return await fileAllocator.permanentFromData('jpg', picture, accessor);
    } catch (error) {
      console.error('Cannot save an edited photo', error);
      const reason = t(error instanceof FileStorageError ? 'noSpaceLeft' : 'photoEditor.saveErrorHelper');
      dispatch(showError({ title: t('photoEditor.saveError'), message: reason }));
      return undefined;
    } finally {
      setSaving(false);
    }
  }
  return { save, isSaving, element };
}
