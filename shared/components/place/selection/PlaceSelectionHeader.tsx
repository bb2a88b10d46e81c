/*
 * Draws the header of the place panel with one button on the left, which either backs out of an
 * edit or closes the panel. The same editing state picks the title, so both change together when
 * an edit starts or ends.
 */
import { useTranslation } from 'react-i18next';
import { DefaultLayoutHeader, HeaderIconButton, HeaderSide, type IconName } from 'shared/uiKit';

type PlaceSelectionHeaderProps = {
  title?: string;
  /** While a place that was there is being changed. */
  editTitle?: string;
  closeIcon?: IconName;
  hasExistingLocation: boolean;
  isEditing: boolean;
  isOnlyEditable: boolean;
  onCancelEditing: () => void;
  onClose: () => void;
};

export function PlaceSelectionHeader({
  title,
  editTitle,
  closeIcon = 'chevron-left',
  hasExistingLocation,
  isEditing,
  isOnlyEditable,
  onCancelEditing,
  onClose,
}: PlaceSelectionHeaderProps) {
  const { t } = useTranslation();
  // With isOnlyEditable there is no viewing mode to go back to, so the button closes the panel
  // although isEditing is true. Otherwise it cancels, and the hook closes the panel itself if no
  // place was stored.
  const isCancelling = isEditing && !isOnlyEditable;
  return (
    <DefaultLayoutHeader
      headerTitle={hasExistingLocation && isEditing ? editTitle : title}
      headerLeft={
        <HeaderSide>
          <HeaderIconButton
            icon={isCancelling ? 'x-close' : closeIcon}
            accessibilityLabel={t('close')}
            onPress={isCancelling ? onCancelEditing : onClose}
          />
        </HeaderSide>
      }
    />
  );
}
