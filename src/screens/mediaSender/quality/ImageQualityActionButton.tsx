/*
 * Joins a button that shows the current quality with the sheet that changes it. A press opens the
 * sheet, and a choice there goes to the parent and into the button's own state, which picks the
 * icon.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { UploadQuality } from 'shared/core/files/imageHelper';
import { PreviewActionButton } from '../PreviewActionButton';
import { ImageQualitySelectionSheet } from './ImageQualitySelectionSheet';

type ImageQualityActionButtonProps = {
  /** Shown until somebody chooses another one. */
  defaultQuality?: UploadQuality;
  onChange: (quality: UploadQuality) => void;
};

/** Shows how large photos are sent, and lets people change it. */
export function ImageQualityActionButton({ defaultQuality = 'standard', onChange }: ImageQualityActionButtonProps) {
  const { t } = useTranslation();
  // The default is read on the first render only; a later change of the prop does not move the
  // button.
  const [quality, setQuality] = useState(defaultQuality);
  const change = (chosen: UploadQuality) => {
    onChange(chosen);
    setQuality(chosen);
  };
  const { open, element } = ImageQualitySelectionSheet.use({ value: quality, onChange: change });
  // The sheet's element has to be rendered along with the button, or `open` would have nothing to
  // show.
  return (
    <>
      <PreviewActionButton
        accessibilityLabel={t('editPhotoQuality')}
        icon={quality === 'hd' ? 'font-hd-on' : 'font-hd-off'}
        onPress={open}
      />
      {element}
    </>
  );
}
