/*
 * Lists the current pool's overlays with the enabled ones selected. A choice is reported, then
 * stored for the pool, and then onClose is called, so the sheet goes after a single change.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { MapOverlaySelectors, MapOverlayStateActions } from 'shared/core/modules/mapOverlay';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ActionSheetLayoutContent, ScrollView, type SelectionListItem, ZSelectionList } from 'shared/uiKit';
import type { MapTrackingInfo } from '../view/types';

/** With the title above it, the sheet leaves half of the map in sight. */
const MAX_LIST_HEIGHT = 344;

type MapOverlaySelectorProps = { onClose: () => void; trackingInfo: MapTrackingInfo };

export function MapOverlaySelectorActionSheetContent({ onClose, trackingInfo }: MapOverlaySelectorProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const poolId = useSelector(selectCurrentPoolId);
  // The pool's id can be undefined, but hooks can't be skipped, so the selectors are called with
  // it all the same.
  const overlays = useSelector(MapOverlaySelectors.selectMapOverlaysByPoolId(poolId));
  const enabledIds = useSelector(MapOverlaySelectors.selectEnabledMapOverlayIds(poolId));

  // The ids are the selection to store; the item is the one that was touched, and serves only the
  // event.
  function choose(enabledOverlayIds: string[], item: SelectionListItem, isTurnedOn: boolean): void {
    // Without a pool there is nothing to store the choice under: no event is sent and the sheet
    // stays open.
    if (!poolId) return;
    trackEvent({
      eventName: isTurnedOn ? 'Apply Map Layer' : 'Remove Map Layer',
      ...trackingInfo,
      overlay_id: item.identifier,
      overlay_name: item.label,
    });
    dispatch(MapOverlayStateActions.setEnabledMapOverlays({ poolId, enabledOverlayIds }));
    onClose();
  }
  // The ScrollView scrolls beyond MAX_LIST_HEIGHT, so the list's own scrolling is off. A change
  // without an item is ignored.
  return (
    <ActionSheetLayoutContent title={t('pickMapOverlays')}>
      <ScrollView style={{ maxHeight: MAX_LIST_HEIGHT }}>
        <ZSelectionList
          isMultiple
          disableScroll
          items={overlays.map(({ id, name }) => ({ identifier: id, label: name }))}
          selected={enabledIds}
          setSelected={(selected, [item], isTurnedOn) => item && choose(selected, item, isTurnedOn)}
        />
      </ScrollView>
    </ActionSheetLayoutContent>
  );
}
