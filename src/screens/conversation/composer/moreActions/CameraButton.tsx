/*
 * Opens the camera for a room through the same hook as the camera option of the sheet, and
 * registers its position under the name of the screen it leads to.
 */
import { useTranslation } from 'react-i18next';
import { useRegisterPagePosition } from 'shared/components/pagePosition';
import { ActionButton } from '../ActionButton';
import { useOpenCamera } from './useSendingActions';

export function CameraButton({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  return (
    <ActionButton
      ref={useRegisterPagePosition('Camera')}
      id="ide2e-camera-action"
      icon="camera-01"
      accessibilityLabel={t('fromCamera')}
      onPress={useOpenCamera(roomId)}
    />
  );
}
