/*
 * Lets somebody set, change or delete one place in a sheet: a bottom sheet on native, a popup on
 * the web. usePlaceSelection supplies the place being edited. The search bar and the map feed it
 * through search and move, while the map, the address line and the confirm button read its
 * location. The result leaves through onLocationChange, and both the header and the cancel button
 * go through the hook's close.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { CenterMediaMarker } from 'shared/components/map/markers/centerMediaMarker';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { formatAddress } from 'shared/core/runtime/helpers';
import { ActionFooter, Button, Icon, PixelSize, Sheet, Spacing, Text } from 'shared/uiKit';
import { MapDisplayer } from '../displayer';
import { PlaceSearchBar } from '../searchBar';
import { usePlaceSelection } from '../selection/usePlaceSelection';

/**
 * Gives the frame drawn below as well as create, which turns EditLocation into something that
 * useLocationEditor can mount and open.
 */
const sheet = Sheet({ native: 'bottom', web: 'popup' });

type EditLocationSheetProps = {
  defaultValue?: Geolocation;
  /** Of the photo whose place it is. */
  thumbnailUrl?: string;
  title: string;
  /** Gets nothing once the place is deleted. */
  onLocationChange: (geolocation?: Geolocation) => void;
};

/**
 * The sheet itself supplies onClose: useLocationEditor hands over only the other four props.
 */
function EditLocation(props: EditLocationSheetProps & { onClose: () => void }) {
  const { defaultValue, thumbnailUrl, title, onLocationChange, onClose } = props;
  const { t } = useTranslation();
  // Nothing is centred on the current location here, unlike in the panel that useLocationEditor
  // draws.
  const place = usePlaceSelection({
    defaultValue,
    centerOnCurrentLocation: false,
    isEditable: true,
    isOnlyEditable: true,
    onClose,
    onSubmit: onLocationChange,
  });
  return (
    <sheet.Paper>
      <sheet.Header onClose={place.close}>{title}</sheet.Header>
      <sheet.Content noPadding>
        <View>
          <PlaceSearchBar setLocation={place.search} extraPadding={Spacing.S16} />
          <View style={styles.map}>
            <MapDisplayer
              ref={place.map}
              location={place.location}
              setLocation={place.move}
              isEditing
              centerMarker={thumbnailUrl ? <CenterMediaMarker thumbnailUrl={thumbnailUrl} /> : undefined}
            />
          </View>
        </View>
        <View style={styles.address}>
          <Icon name="marker-pin-01" />
          <Text numberOfLines={2} style={styles.label}>
            {formatAddress(place.location)}
          </Text>
          {defaultValue && (
            <Button
              variant="TERTIARY"
              size="SMALL"
              destructive
              icon="trash-03"
              accessibilityLabel={t('del')}
              onPress={place.askToDelete}
            />
          )}
        </View>
      </sheet.Content>
      <sheet.Footer>
        <ActionFooter
          noPadding
          direction="vertical"
          actions={[
            {
              text: t('placeSelection.confirm'),
              disabled: !place.location,
              loading: place.isConfirming,
              // The promise is dropped on purpose, as isConfirming already shows the progress. An
              // empty place can't be confirmed; taking one away goes through askToDelete, which is
              // offered only when there was a place to begin with.
              onPress: () => void place.confirm(),
            },
            { text: t('cancel'), onPress: place.close },
          ]}
        />
      </sheet.Footer>
    </sheet.Paper>
  );
}

/** The same as the panel for wide screens, where it leaves the rest in sight. */
export const EditLocationSheet = sheet.create<EditLocationSheetProps>(() => EditLocation);

/**
 * The map's height also limits the suggestions. The search overlay stretches to the bottom of the
 * View it shares with the map, so it gets 54 for the bar's spacer plus 384, and the list has about
 * 384 left.
 */
const styles = StyleSheet.create({
  map: { height: 384 },
  address: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S8,
    minHeight: PixelSize.S56,
    paddingHorizontal: Spacing.S16,
  },
  label: { flexGrow: 1, flexShrink: 1 },
});
