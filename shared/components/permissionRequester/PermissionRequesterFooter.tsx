import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { trackEvent } from 'shared/core/runtime/analytics';
import { type PermissionStatus, type PermissionType, permissions } from 'shared/core/runtime/permissions';
import { Button, PixelSize, Spacing, Text, type TextProps } from 'shared/uiKit';
import { usePermissionStatusOf } from './usePermissionStatusOf';

export type PermissionRequesterFooterProps = {
  type: PermissionType;
  /** Gets the phone's answer, as soon as it is asked for. */
  onRequestPromise?: (answer: Promise<PermissionStatus>) => void;
  /** Puts the explainer away, where that is possible. */
  onDecline?: () => void;
  /** Of the words, where the ground is dark. */
  color?: TextProps['color'];
};

/** The one thing to do about a permission: ask the phone for it, or open the settings where it is blocked. */
export function PermissionRequesterFooter({
  type,
  onRequestPromise,
  onDecline,
  color,
}: PermissionRequesterFooterProps) {
  const { t } = useTranslation();
  const lastRead = usePermissionStatusOf(type);
  const [answer, setAnswer] = useState<{ result: PermissionStatus; lastRead?: PermissionStatus }>();
  const [isAsking, setAsking] = useState(false);
  const [isUpToBrowser, setUpToBrowser] = useState(false);
  // The answer may know more than the status, which counts again as soon as it changes: in the settings, say.
  const status = answer && answer.lastRead === lastRead ? answer.result : lastRead;

  const ask = async (): Promise<PermissionStatus> => {
    setAsking(true);
    let result: PermissionStatus;
    try {
      result = await permissions.request(type);
    } catch (error) {
      console.error('Cannot ask for a permission', type, error);
      return status ?? 'denied';
    } finally {
      setAsking(false);
    }
    trackEvent({ eventName: 'Permission Explainer Click On Request', type, result });
    setAnswer({ result, lastRead });
    return result;
  };
  const openSettings = () => {
    trackEvent({ eventName: 'Permission Explainer Click On Open Settings', type });
    permissions
      .handleEnableBlockedPermission(type)
      .then((isOpen) => setUpToBrowser(!isOpen))
      .catch((error) => console.error('Cannot open the settings', error));
  };

  // Nothing is left to do once it's granted. The room stays, so that a sheet on its way out keeps its height.
  return (
    <View style={styles.footer}>
      {status === 'denied' && (
        <Button
          text={t('permissions.grantAccess')}
          loading={isAsking}
          onPress={() => {
            const asked = ask();
            onRequestPromise?.(asked);
          }}
        />
      )}
      {status === 'blocked' && (
        <>
          <Button text={t('permissions.openSettings')} onPress={openSettings} />
          {isUpToBrowser && (
            <Text color={color} role="status" style={styles.note}>
              {t('permissions.settingsOfBrowser')}
            </Text>
          )}
          {onDecline && <Button variant="TERTIARY" text={t('permissions.notNow')} onPress={() => onDecline()} />}
        </>
      )}
      {status === 'unavailable' && (
        <Text color={color} style={styles.note}>
          {t('permissions.deviceNotCapable')}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { minHeight: PixelSize.S40, justifyContent: 'center', gap: Spacing.S8 },
  note: { textAlign: 'center' },
});
