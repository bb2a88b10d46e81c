/*
 * Draws a labelled switch with a line of help beneath it. The value and its setter both come from
 * useGalleryAutoSave, so a refused change leaves the switch where it was.
 */
import { useTranslation } from 'react-i18next';
import { LabelledToggle } from 'shared/components/toggle';
import { Text } from 'shared/uiKit';
import { useGalleryAutoSave } from './useGalleryAutoSave';

export function GallerySetting() {
  const { t } = useTranslation();
  const [isEnabled, setEnabled] = useGalleryAutoSave();
  return (
    <LabelledToggle label={t('saveInGallery')} value={isEnabled} setValue={setEnabled}>
      <Text size="MEDIUM" color="FONT_LOW_EMPHASIS">
        {t('saveInGalleryHelper')}
      </Text>
    </LabelledToggle>
  );
}
