/*
 * Fits the place selection to a caller that holds one optional geolocation: that value is where
 * the selection starts, and whatever is submitted comes back through updateGeolocation.
 */
import { useTranslation } from 'react-i18next';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { PlaceSelection, type PlaceSelectionProps } from '../selection';

type EditLocationPanelProps = Pick<
  PlaceSelectionProps,
  | 'sectionLockInfo'
  | 'onClose'
  | 'context'
  | 'title'
  | 'centerOnCurrentLocation'
  | 'closeIcon'
  | 'editTitle'
  | 'isOnlyEditable'
  | 'thumbnailUrl'
> & {
  geolocation?: Geolocation;
  /** Gets nothing once the place is deleted. */
  updateGeolocation: (geolocation?: Geolocation) => void;
};

export function EditLocationPanel({ geolocation, updateGeolocation, ...props }: EditLocationPanelProps) {
  const { t } = useTranslation();
  // Without sectionLockInfo the place counts as editable, because only a lock that is given and
  // set turns editing off.
  return (
    <PlaceSelection
      {...props}
      defaultValue={geolocation}
      sendButtonLabel={t('placeSelection.confirm')}
      isEditable={!props.sectionLockInfo?.isLocked}
      onSubmit={updateGeolocation}
    />
  );
}
