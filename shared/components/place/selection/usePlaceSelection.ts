/*
 * Keeps the state of the place panel: the current location, whether it is being edited, and
 * whether a confirmation is under way. Searches and map moves set the location, confirm waits for
 * the map to name it, and submit hands it over and closes the panel. Cancelling, closing or
 * unmounting during that wait drops the result. The map is driven through the returned ref, which
 * the caller has to attach.
 */
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { showAlertHere } from 'shared/core/runtime/showAlertHere';
import { useLatest, useUpdate } from 'shared/uiKit/hooks';
import type { MapDisplayerHandle } from '../displayer';
import { askToDeleteLocation } from './askToDeleteLocation';
import type { PlaceSelectionProps } from './PlaceSelection';
import type { NoLocationReason } from './types';

type Options = Pick<PlaceSelectionProps, 'defaultValue' | 'onClose' | 'onSubmit'> &
  Required<Pick<PlaceSelectionProps, 'centerOnCurrentLocation' | 'isEditable' | 'isOnlyEditable'>>;

/** The place that is being looked at or changed, and what happens to it. */
export function usePlaceSelection(options: Options) {
  const { centerOnCurrentLocation, defaultValue, isEditable, isOnlyEditable, onClose, onSubmit } = options;
  const { t } = useTranslation();
  const map = useRef<MapDisplayerHandle>(null);
  // An editable panel without a stored place starts in editing mode; with one it starts by showing
  // it, until startEditing is called.
  const [isEditing, setEditing] = useState(isOnlyEditable || (isEditable && !defaultValue));
  // defaultValue is read here on the first render only. A later change of it shows once an edit is
  // started or cancelled.
  const [location, setLocation] = useState(defaultValue);
  // Read after the wait in confirm, where `location` itself would still be the value from the
  // render that confirm was created in.
  const latest = useLatest(location);
  const [noLocationReason, setNoLocationReason] = useState<NoLocationReason>(
    centerOnCurrentLocation ? 'loading-current-location' : 'loading-target-location',
  );

  // This state is for display. The flag that confirm checks is a ref, because a running confirm
  // could not see a state change made after its own render.
  const [isConfirming, setConfirming] = useState(false);
  /** Whoever leaves while the address is still awaited has changed their mind. */
  const isAwaited = useRef(false);
  const stopConfirming = () => {
    isAwaited.current = false;
    setConfirming(false);
  };
  // Unmounting counts as leaving too: otherwise a confirmation still waiting for the address would
  // submit after the panel has gone.
  useEffect(
    () => () => {
      isAwaited.current = false;
    },
    [],
  );

  const mayEdit = useLatest(isEditable);
  const submit = (result?: Geolocation) => {
    // Checked at the moment of submitting, because a lock may come while the address is awaited or
    // while the deletion alert is open.
    if (!mayEdit.current) return;
    onSubmit?.(result);
    onClose();
  };
  const cancelEditing = () => {
    stopConfirming();
    setLocation(defaultValue);
    setEditing(false);
    // Without a stored place there is nothing to show once the edit is over.
    if (!defaultValue) onClose();
  };
  // A colleague has locked the answers meanwhile: nothing that is chosen here would be taken any more.
  useUpdate(() => {
    if (isEditing && !isEditable) cancelEditing();
  }, [isEditable]);
  return {
    map,
    isEditing,
    location,
    noLocationReason,
    isConfirming,
    search(found: Geolocation) {
      setLocation(found);
      // Setting the state doesn't replace this call: the map is told separately to go to the place
      // that was found.
      map.current?.focusOnLocation(found);
    },
    move(reported?: Geolocation) {
      setLocation(reported);
      // A report without a location gives 'blank', for which LocationFallback draws nothing. With
      // a location the reason goes unseen, but it ends the loading reason, so no spinner returns
      // if the location is later reset to undefined.
      setNoLocationReason(reported ? 'invalid-location' : 'blank');
    },
    startEditing() {
      // Starts from the stored place, dropping whatever the map reported while the place was
      // merely being viewed.
      setLocation(defaultValue);
      setEditing(true);
    },
    close() {
      stopConfirming();
      onClose();
    },
    cancelEditing,
    async confirm() {
      // Nothing is submitted without a location; the alert leaves the editing state as it was, so
      // the choice can go on.
      if (!location) {
        showAlertHere({
          title: t('addressNotFoundTitle'),
          message: t('addressNotFoundMessage'),
          buttons: [{ text: t('cancel'), style: 'cancel' }],
        });
        return;
      }
      isAwaited.current = true;
      setConfirming(true);
      // With no map attached there is nothing to await, and confirm goes on with the location it
      // has.
      await map.current?.whenNamed();
      if (isAwaited.current) submit(latest.current);
    },
    askToDelete: () => askToDeleteLocation(submit),
  };
}
