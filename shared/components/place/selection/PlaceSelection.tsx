/*
 * Lays out the whole panel for a place: header, lock banner, search bar while editing, map and
 * footer. The state lives in usePlaceSelection, and this component hands its values down and its
 * functions to the children. A search or a move of the map sets the location in the hook, which
 * feeds both the map and the footer again. The footer's submit goes through confirm, which may
 * wait for the address before onSubmit and onClose run. The component is memoised with isEqual, so
 * props which that function finds equal cause no new render.
 */
import { memo } from 'react';
import { View } from 'react-native';
import { CenterMediaMarker } from 'shared/components/map/markers/centerMediaMarker';
import { LockedAnswersBanner } from 'shared/components/modular/lockedAnswersBanner';
import type { Geolocation } from 'shared/core/domain/geolocation';
import type { SectionLockInfo } from 'shared/core/domain/schema';
import { isEqual } from 'shared/core/modules/poolMember';
import { type IconName, Spacing } from 'shared/uiKit';
import { MapDisplayer, MapDisplayerCenteredOnCurrentLocation } from '../displayer';
import type { PlaceContext } from '../openItinerary';
import { PlaceSearchBar } from '../searchBar';
import { FooterPlaceLocation } from './FooterPlaceLocation';
import { PlaceSelectionHeader } from './PlaceSelectionHeader';
import { styles } from './styles';
import { usePlaceSelection } from './usePlaceSelection';

export type PlaceSelectionProps = {
  context: PlaceContext;
  /**
   * Picks the map component and the reason shown at first, which stays 'loading-current-location'
   * until the map reports something through move.
   */
  centerOnCurrentLocation?: boolean;
  /**
   * The place shown at first and the one a cancelled edit returns to. Without it an editable panel
   * opens in editing mode, and the footer is told that there is nothing to delete.
   */
  defaultValue?: Geolocation;
  /** Of the photo whose place it is. */
  thumbnailUrl?: string;
  sendButtonLabel?: string;
  title?: string;
  /**
   * Replaces the title while a stored place is edited. If it is left out, the header gets no title
   * at that moment, not the ordinary one.
   */
  editTitle?: string;
  closeIcon?: IconName;
  /**
   * Needed for submitting even when isOnlyEditable is set, because the hook's submit checks this
   * flag alone. Turning it off during an edit cancels the edit.
   */
  isEditable?: boolean;
  /** There is nothing to look at: the place is always being chosen. */
  isOnlyEditable?: boolean;
  /**
   * Runs after a submit or a deletion, when the panel is closed by its button, and when an edit is
   * cancelled with no stored place to fall back on.
   */
  onClose: () => void;
  /** Gets the chosen place, or nothing once it's deleted. */
  onSubmit?: (location?: Geolocation) => void;
  /**
   * Drives the banner and nothing else here; whether the place can be changed depends on
   * isEditable.
   */
  sectionLockInfo?: SectionLockInfo;
};

/** Shows a place, or lets somebody choose one: by a search, by moving the map, or by standing on it. */
export const PlaceSelection = memo(function PlaceSelection({
  isEditable = false,
  isOnlyEditable = false,
  centerOnCurrentLocation = false,
  ...props
}: PlaceSelectionProps) {
  const { context, defaultValue, thumbnailUrl, sectionLockInfo } = props;
  // The three flags were taken out of props to get their defaults, so they have to be put back for
  // the hook, which requires them as booleans.
  const place = usePlaceSelection({ ...props, isEditable, isOnlyEditable, centerOnCurrentLocation });
  // The two maps are different component types: if the flag changed between renders, React would
  // unmount one map with its state and mount the other.
  const Displayer = centerOnCurrentLocation ? MapDisplayerCenteredOnCurrentLocation : MapDisplayer;
  return (
    <View style={styles.selection}>
      <PlaceSelectionHeader
        title={props.title}
        editTitle={props.editTitle}
        closeIcon={props.closeIcon}
        hasExistingLocation={defaultValue !== undefined}
        isEditing={place.isEditing}
        isOnlyEditable={isOnlyEditable}
        onCancelEditing={place.cancelEditing}
        onClose={place.close}
      />
      {sectionLockInfo?.isLocked && (
        <LockedAnswersBanner mode="singular" lockedBy={sectionLockInfo.lockedBy} lockedAt={sectionLockInfo.lockedAt} />
      )}
      <View style={styles.body}>
        {place.isEditing && <PlaceSearchBar setLocation={place.search} extraPadding={Spacing.S8} />}
        <View style={styles.mapContainer}>
          <Displayer
            ref={place.map}
            location={place.location}
            setLocation={place.move}
            isEditing={place.isEditing}
            centerMarker={thumbnailUrl ? <CenterMediaMarker thumbnailUrl={thumbnailUrl} /> : undefined}
          />
        </View>
        <FooterPlaceLocation
          location={place.location}
          context={context}
          isEditable={isEditable && !isOnlyEditable}
          isDeletable={defaultValue !== undefined}
          isEditing={place.isEditing}
          submitEditionText={props.sendButtonLabel ?? ''}
          isConfirming={place.isConfirming}
          onSubmitEdition={() => void place.confirm()}
          onStartEdition={place.startEditing}
          onDelete={place.askToDelete}
          noLocationReason={place.noLocationReason}
        />
      </View>
    </View>
  );
}, isEqual);
