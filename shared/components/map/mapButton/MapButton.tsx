/*
 * Draws a card with a picture of a map behind a band that holds a labelled button. The card and
 * the button get the same onPress, so a touch on either has the same result. The outer component
 * hands the button as children to the inner one, which picks the picture by type and keeps the
 * pressed state.
 */
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { MapModularFolders, MapModularFoldersDetails, MapPhotos, MapRooms } from 'shared/assets/images/maps';
import { Button, ColorStyle, Pressable, Radius, Spacing } from 'shared/uiKit';
import { useHasBeenDrawn } from 'shared/uiKit/hooks';

const pictures = {
  rooms: MapRooms,
  photos: MapPhotos,
  modularFolders: MapModularFolders,
  modularFoldersDetails: MapModularFoldersDetails,
} as const;

type MapButtonBackgroundProps = {
  /** What the map is about. */
  type: keyof typeof pictures;
  /** Where another card stands beside it. */
  center?: boolean;
  onPress: () => void;
  children: ReactNode;
};

/** A piece of map, all of which can be pressed. */
function MapButtonBackground({ type, center = false, onPress, children }: MapButtonBackgroundProps) {
  const Picture = pictures[type];
  const [isPressed, setPressed] = useState(false);
  // Holds back the picture alone; the band and its button are there from the first render.
  const hasBeenDrawn = useHasBeenDrawn();
  return (
    <Pressable
      // The button on it says the same.
      accessible={false}
      accessibilityRole="none"
      style={[styles.card, isPressed && styles.pressed]}
      onPress={onPress}
      onPressIn={() => setPressed(true)}
      onPressOut={() => setPressed(false)}
    >
      <View style={styles.picture}>{hasBeenDrawn && <Picture />}</View>
      <View style={[styles.band, center && styles.centred]}>{children}</View>
    </Pressable>
  );
}

/**
 * Children are left out because MapButton fills them in itself.
 */
export type MapButtonProps = Omit<MapButtonBackgroundProps, 'children'>;

/** Leads to a map, and looks like one. */
export function MapButton(props: MapButtonProps) {
  const { t } = useTranslation();
  return (
    <MapButtonBackground {...props}>
      <Button
        id="room-map-button"
        text={t('map.toggle')}
        accessibilityLabel={t('openMap')}
        variant="SECONDARY"
        size="SMALL"
        onPress={props.onPress}
      />
    </MapButtonBackground>
  );
}

/**
 * The picture is absolutely positioned and adds no height, so the band gives the card its own. As
 * a minimum it can still grow with its content.
 */
const BAND_HEIGHT = 60;

/**
 * The hidden overflow cuts the picture at the rounded corners. The picture takes no touches, so
 * they reach the card.
 */
const styles = StyleSheet.create({
  card: {
    flexGrow: 1,
    overflow: 'hidden',
    borderWidth: 2,
    borderColor: ColorStyle.BACKGROUND_STANDARD,
    borderRadius: Radius.SMALL,
  },
  pressed: { opacity: 0.8 },
  picture: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  band: {
    minHeight: BAND_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingRight: Spacing.S16,
  },
  centred: { justifyContent: 'center' },
});
