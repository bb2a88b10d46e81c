/*
 * Offers the upload qualities as a list in a sheet, from the bottom on native and as a popup on
 * the web. A choice is reported to the caller and to analytics, and each selection closes the
 * sheet.
 */
import { useTranslation } from 'react-i18next';
import type { UploadQuality } from 'shared/core/files/imageHelper';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Sheet, Text, ZSelectionListUncontrolled } from 'shared/uiKit';

/**
 * Because of `satisfies`, a quality added to `UploadQuality` fails to compile until it has a label
 * here. The order of the keys is the order of the rows.
 */
const labels = {
  standard: 'mediaSender.sheet.standard',
  hd: 'mediaSender.sheet.hd',
} as const satisfies Record<UploadQuality, string>;
const qualities = Object.keys(labels) as UploadQuality[];

const sheet = Sheet({ native: 'bottom', web: 'popup' });

type QualitySelectionProps = {
  value: UploadQuality;
  onChange: (quality: UploadQuality) => void;
  onClose: () => void;
};

function QualitySelection({ value, onChange, onClose }: QualitySelectionProps) {
  const { t } = useTranslation();
  const select = ([chosen]: string[]) => {
    // Nothing is chosen when the selected row is tapped: that changes nothing.
    if (chosen) {
      // The cast holds because the identifiers of the rows come from `qualities`.
      const quality = chosen as UploadQuality;
      onChange(quality);
      trackEvent({ eventName: 'Change Image Quality', new_quality: quality });
    }
    onClose();
  };
  return (
    <sheet.Paper>
      <sheet.Header onClose={onClose}>{t('mediaSender.sheet.title')}</sheet.Header>
      <sheet.Content>
        <Text color="FONT_LOW_EMPHASIS">{t('mediaSender.sheet.description')}</Text>
        <ZSelectionListUncontrolled
          disableScroll
          noPadding
          items={qualities.map((identifier) => ({ identifier, label: t(labels[identifier]) }))}
          defaultValue={value}
          onSelect={select}
        />
      </sheet.Content>
    </sheet.Paper>
  );
}

export const ImageQualitySelectionSheet = sheet.create(() => QualitySelection);
