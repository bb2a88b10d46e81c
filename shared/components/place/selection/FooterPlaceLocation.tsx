/*
 * Draws the foot of a place view: the address, or a fallback when there is none, and the actions
 * that fit the mode. While viewing, a known place can be opened in a map app or shared, and
 * editing can be started if allowed. While editing, the place can be confirmed or, if allowed,
 * deleted. No state is kept here: mode and place come in as props, and each change goes out
 * through a callback.
 */
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { shareGoogleMapsGeolocation } from 'shared/components/share';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Button, Spacing, useMaxSafeAreaInsets } from 'shared/uiKit';
import { openItinerary, type PlaceContext } from '../openItinerary';
import { LocationFallback } from './LocationFallback';
import { styles } from './styles';
import type { NoLocationReason } from './types';

type FooterPlaceLocationProps = {
  location?: Geolocation;
  context: PlaceContext;
  /**
   * Counts only while editing, just as isEditable counts only outside it, so the edit and delete
   * buttons never show together.
   */
  isDeletable: boolean;
  isEditable: boolean;
  isEditing: boolean;
  isConfirming: boolean;
  submitEditionText: string;
  onSubmitEdition: () => void;
  onStartEdition: () => void;
  onDelete: () => void;
  noLocationReason: NoLocationReason;
};

/** Says where the place is, and what can be done with it. */
export function FooterPlaceLocation(props: FooterPlaceLocationProps) {
  const { location, isDeletable, isEditable, isEditing, onStartEdition, onDelete, noLocationReason } = props;
  const { t } = useTranslation();
  const { bottom } = useMaxSafeAreaInsets({ bottom: Spacing.S16 });
  // Outside editing, the row of buttons stays empty without a location. The location is passed
  // again after the spread because PlaceButtons requires one, and only the checked variable is
  // known to be defined.
  return (
    <View style={[styles.footerContainer, { paddingBottom: bottom }]}>
      <View style={styles.addressContainer}>
        <View style={styles.addressLabel}>
          <LocationFallback location={location} noLocationReason={noLocationReason} />
        </View>
        {!isEditing && isEditable && (
          <Button variant="TERTIARY" icon="edit-02" accessibilityLabel={t('edit')} onPress={onStartEdition} />
        )}
        {isEditing && isDeletable && (
          <Button variant="TERTIARY" destructive icon="trash-03" accessibilityLabel={t('del')} onPress={onDelete} />
        )}
      </View>
      <View style={styles.footerButtonsContainer}>
        {isEditing ? <ConfirmButton {...props} /> : location && <PlaceButtons {...props} location={location} />}
      </View>
    </View>
  );
}

/**
 * Disabled without a location, so this button can't be used to take a place away; that is left to
 * onDelete.
 */
const ConfirmButton = ({ location, isConfirming, submitEditionText, onSubmitEdition }: FooterPlaceLocationProps) => (
  <Button
    text={submitEditionText}
    accessibilityLabel={submitEditionText}
    disabled={!location}
    loading={isConfirming}
    style={styles.button}
    onPress={onSubmitEdition}
  />
);

type PlaceButtonsProps = Pick<FooterPlaceLocationProps, 'context'> & { location: Geolocation };

function PlaceButtons({ location, context }: PlaceButtonsProps) {
  const { t } = useTranslation();
  // Records the event before sharing and doesn't wait for the share to end. Without a room the
  // event carries an empty room_id, whereas openItinerary passes it on as undefined.
  const share = () => {
    trackEvent({ eventName: 'Share Geolocation', room_id: context.roomId ?? '' });
    void shareGoogleMapsGeolocation(location);
  };
  return (
    <>
      <Button
        icon="navigation-pointer-01"
        text={t('itinerary')}
        style={styles.button}
        onPress={() => openItinerary(location.coords, context)}
      />
      <Button variant="SECONDARY" icon="share-02" text={t('share')} style={styles.button} onPress={share} />
    </>
  );
}
