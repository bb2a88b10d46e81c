/** What screens take to move about. The stacks stay out of here, since they import the screens. */
export { NavigationService, navigationService, setNavigationContainer } from 'shared/core/runtime/navigationService';
export { ConversationNavigationContext } from './conversationNavigationContext';
export {
  type ScreenNavigationService,
  useIsInFront,
  useNavigationLayoutEffect,
  useNavigationService,
  useRawNavigation,
  useRemoveScreen,
  useRouteService,
} from './hooks';
export { keepCovered } from './keepCovered';
export { RouteService } from './routeService';
export { ScreenHeader } from './ScreenHeader';
export type { ScreenRecord, ScreenRecords } from './types';
