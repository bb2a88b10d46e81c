/*
 * Shows a button that opens an action sheet with the list of overlays. Whether it is open is kept
 * here, and one close function serves both the sheet and the list once a choice is made.
 */
import { device } from 'platform/device';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { MapOverlaySelectors } from 'shared/core/modules/mapOverlay';
import { Button, FreeActionSheet } from 'shared/uiKit';
import type { MapTrackingInfo } from '../view/types';
import { MapOverlaySelectorActionSheetContent } from './MapOverlaySelectorActionSheetContent';

/** Lets people choose what is drawn over the maps of their workspace, where it has something to draw. */
export function SelectMapOverlayButton({ trackingInfo }: { trackingInfo: MapTrackingInfo }) {
  const { t } = useTranslation();
  const [isOpen, setOpen] = useState(false);
  const hasOverlays = useSelector(MapOverlaySelectors.selectCurrentPoolHasMapOverlays);
  // Comes after the last hook, so that their order stays the same when hasOverlays changes. Other
  // systems get no button, even with overlays.
  if (device.operatingSystem !== 'android' || !hasOverlays) return null;
  const close = () => setOpen(false);
  return (
    <>
      <Button variant="MAP" icon="layers-two-02" accessibilityLabel={t('menu')} onPress={() => setOpen(true)} />
      <FreeActionSheet open={isOpen} onClose={close}>
        <MapOverlaySelectorActionSheetContent onClose={close} trackingInfo={trackingInfo} />
      </FreeActionSheet>
    </>
  );
}
