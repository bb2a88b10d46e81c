import { useCallback, useEffect, useState } from 'react';
import { navigationService, useRouteService } from 'src/navigation';
import type { ConversationDetailsPanel } from 'src/screens/conversation/types';
import type { ConversationInfoParams } from './ConversationInfoScreen';

/** Which panel lies over the screen. The screen may have been opened for that panel alone, and then goes with it. */
export function useOpenedPanel() {
  const routeService = useRouteService<ConversationInfoParams>();
  const wantedPanel = routeService.getParam('openedPanel');
  const [openedPanel, setPanel] = useState(wantedPanel);
  useEffect(() => {
    if (wantedPanel) setPanel(wantedPanel);
  }, [wantedPanel]);

  const setOpenedPanel = useCallback(
    (panel?: ConversationDetailsPanel) => {
      // A report may be ready when its reader is elsewhere already: nobody is led on from there.
      const isInFront = routeService.navigation.isFocused();
      const backOptions = routeService.getParam('backOptions');
      setPanel(panel);
      if (panel) return;
      routeService.setParams({ openedPanel: undefined });
      if (backOptions && isInFront) navigationService.navigate(backOptions.routeName, backOptions.params);
    },
    [routeService],
  );
  const closePanel = useCallback(() => {
    setOpenedPanel(undefined);
    const { roomId, isStickyPanel } = routeService.getParams() ?? {};
    if (isStickyPanel) navigationService.navigate('Conversation', { roomId });
  }, [routeService, setOpenedPanel]);
  return { openedPanel, setOpenedPanel, closePanel };
}
