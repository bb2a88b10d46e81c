/*
 * Maps a permission to its picture and its texts and draws them centred in a column. The same type
 * picks both: it is the key of the table of pictures and a part of the translation keys, so
 * "camera" reads `permissions.camera.title` and `permissions.camera.subtitle`. A new type needs an
 * entry in the table and both texts.
 */
import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import type { SvgProps } from 'react-native-svg';
import type { PermissionType } from 'shared/core/runtime/permissions';
import { Spacing, Text, Trans } from 'shared/uiKit';
import { Camera } from './assets/Camera';
import { Contacts } from './assets/Contacts';
import { Gallery } from './assets/Gallery';
import { Geolocation } from './assets/Geolocation';
import { Microphone } from './assets/Microphone';
import { Notifications } from './assets/Notifications';

type Explainer = { readonly Picture: ComponentType<SvgProps>; readonly aspectRatio: number };

/**
 * The ratio is width by height and gives the picture its height, as only its width is styled. In a
 * column 300 wide, the camera gets 35%, or 105, and a height of 105 / (478 / 392), about 86.
 */
const explainers: Readonly<Record<PermissionType, Explainer>> = {
  notification: { Picture: Notifications, aspectRatio: 503 / 516 },
  camera: { Picture: Camera, aspectRatio: 478 / 392 },
  location: { Picture: Geolocation, aspectRatio: 487 / 516 },
  photo_library: { Picture: Gallery, aspectRatio: 544 / 492 },
  audio_recording: { Picture: Microphone, aspectRatio: 496 / 536 },
  read_contacts: { Picture: Contacts, aspectRatio: 517 / 516 },
};

/** Says what a permission is good for. */
export function PermissionRequesterContent({ type }: { type: PermissionType }) {
  const explainer = explainers[type];
  // The types rule this out, but a value from outside them would otherwise fail below with a less
  // telling error.
  if (!explainer) throw new Error(`PermissionRequesterContent :: unknown type(${type})`);
  const { Picture, aspectRatio } = explainer;
  return (
    <View style={styles.column}>
      <View style={[styles.picture, { aspectRatio }]} aria-hidden>
        <Picture width="100%" height="100%" />
      </View>
      <View style={styles.texts}>
        <Text weight="bold" size="TITLE" style={styles.centred} accessibilityRole="header">
          <Trans i18nKey={`permissions.${type}.title`} />
        </Text>
        <Text style={styles.centred}>
          <Trans i18nKey={`permissions.${type}.subtitle`} />
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
  picture: { width: '35%' },
  texts: { gap: Spacing.S16, marginTop: Spacing.S8 },
  centred: { textAlign: 'center' },
});
