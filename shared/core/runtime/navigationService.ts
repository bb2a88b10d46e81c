import {
  CommonActions,
  createNavigationContainerRef,
  DrawerActions,
  type NavigationAction,
  type NavigationContainerRef,
  type NavigationState,
  type ParamListBase,
  type PartialState,
  StackActions,
} from '@react-navigation/native';
import type { PhoneConfirmation } from 'platform/identity/contract';
import { NAVIGATION_VERBOSE } from './buildSwitches';
import type { Coordinates } from './helpers';
import { Timings } from './timings';

type Container = NavigationContainerRef<ParamListBase>;
type NavigatorState = NavigationState | PartialState<NavigationState>;
type RouteParams = Readonly<Record<string, unknown>>;
type RoomPlace = { roomId: string; coords: Coordinates };

/** Tabs of the route "Conversation", reached through it wherever the person is. */
const CONVERSATION_TABS: readonly string[] = ['ConversationMessenger', 'ConversationFolder'];

const container = createNavigationContainerRef<ParamListBase>();

// The only event that also tells of commands that didn't come from here: a link, a tab, a button of the header.
container.addListener('__unsafe_action__', ({ data }) => {
  if (data.action.type === 'NAVIGATE') Timings.startSpan('enter_screen', { from: container.getCurrentRoute()?.name });
});

const activeIndexOf = (state: NavigatorState) => state.index ?? state.routes.length - 1;
const activeRouteOf = (state: NavigatorState | undefined) => state?.routes[activeIndexOf(state)];

/**
 * Moves between screens for whoever has no container at hand. Every instance drives the app's one container and keeps
 * the commands that come before it is ready.
 */
export class NavigationService {
  /** Carries a phone sign-in from the screen that asks for the number to the one that asks for the code. */
  private static confirmation: PhoneConfirmation | null = null;

  private queuedActions: NavigationAction[] = [];

  dispatch(action: NavigationAction): void {
    this.queuedActions.push(action);
    if (container.isReady()) this.emptyQueue();
    else if (NAVIGATION_VERBOSE) console.log('Navigation not ready, action queued');
  }

  emptyQueue(): void {
    const actions = this.queuedActions;
    this.queuedActions = [];
    for (const action of actions) {
      if (NAVIGATION_VERBOSE) console.log('Dispatching', action.type, JSON.stringify(action.payload));
      container.dispatch(action);
    }
  }

  setNavigationInstance(instance: Container): void {
    container.current = instance;
    // The container reports itself before its first navigator is mounted.
    setTimeout(() => {
      if (container.isReady()) this.emptyQueue();
    }, 0);
  }

  /** Goes back to the screen when it's in the stack already, unless the params hold `push`. */
  navigate(screen: string, params?: RouteParams): void {
    if (params?.push === true) {
      this.dispatch(StackActions.push(screen, params));
    } else if (screen === 'Conversation') {
      this.dispatch(CommonActions.navigate(screen, this.keepWayBack(params), { pop: true }));
    } else if (CONVERSATION_TABS.includes(screen)) {
      this.dispatch(CommonActions.navigate('Conversation', { ...this.keepWayBack(params), screen }, { pop: true }));
    } else {
      this.dispatch(CommonActions.navigate(screen, params, { pop: true }));
    }
  }

  /** A conversation that people return to, as after a photo, still leads back to where they had opened it. */
  private keepWayBack(params: RouteParams | undefined): RouteParams | undefined {
    const stack = activeRouteOf(this.getRootState())?.state;
    const open = stack?.routes.findLast(({ name }) => name === 'Conversation')?.params as RouteParams | undefined;
    if (!open?.backOptions || open.roomId !== params?.roomId) return params;
    return { backOptions: open.backOptions, ...params };
  }

  replace(screen: string, params?: RouteParams): void {
    this.dispatch(StackActions.replace(screen, params));
  }

  reset(name: string, params?: RouteParams): void {
    this.dispatch(CommonActions.reset({ index: 0, routes: [{ name, params }] }));
  }

  /** Leaves the current screen; given a name, leaves that route and all above it. */
  goBack(name?: string): void {
    const state = name === undefined ? undefined : this.getCurrentState();
    const position = state?.routes.findIndex((route) => route.name === name) ?? 0;
    this.dispatch(StackActions.pop(state ? activeIndexOf(state) - position + 1 : 1));
  }

  openDrawer(): void {
    this.dispatch(DrawerActions.openDrawer());
  }

  getRootState(): NavigationState | undefined {
    return container.isReady() ? container.getRootState() : undefined;
  }

  /** The state of the innermost navigator on screen. */
  getCurrentState(state: NavigatorState | undefined = this.getRootState()): NavigatorState | undefined {
    const nested = activeRouteOf(state)?.state;
    return nested ? this.getCurrentState(nested) : state;
  }

  getCurrentScreenName(): string | undefined {
    return activeRouteOf(this.getCurrentState())?.name;
  }

  getLocation(): string {
    return this.getCurrentState()?.routes.at(-1)?.name ?? 'Home';
  }

  /** The room whose messages are on screen. */
  getCurrentRoomId(): string | undefined {
    if (this.getCurrentScreenName() !== 'ConversationMessenger') return undefined;
    const conversation = activeRouteOf(activeRouteOf(this.getRootState())?.state);
    return (conversation?.params as { roomId?: string } | undefined)?.roomId;
  }

  isReady(): boolean {
    return container.isReady();
  }

  isFocused(): boolean {
    return container.isReady() && container.isFocused();
  }

  setConfirmation(confirmation: PhoneConfirmation | null): void {
    NavigationService.confirmation = confirmation;
  }

  getConfirmation(): PhoneConfirmation | null {
    return NavigationService.confirmation;
  }

  isOnSuperadminPage(): boolean {
    return false;
  }

  openRoomMapOnPhotoGallery(place: RoomPlace): void {
    this.clickOnOpenRoomMap(place);
  }

  clickOnOpenRoomMap({ roomId, coords }: RoomPlace): void {
    this.navigate('Map', { context: { location: 'Conversation', roomId, initialCenter: coords }, push: true });
  }

  clickOnCloseRoomMap(): void {
    this.goBack();
  }

  clickOnGoBackToList(): void {
    this.goBack();
  }

  afterAttachInDirectory(roomId: string, directoryId: string): void {
    this.navigate('RoomDirectory', { roomId, directoryId, transition: 'none' });
  }

  /** To the messages, also from among the photos of the other room. */
  afterForwardingMessageTo(roomId: string): void {
    this.navigate('ConversationMessenger', { roomId });
  }
}

export const navigationService = new NavigationService();

/** For the container's `ref`. */
export function setNavigationContainer(instance: Container | null): void {
  if (instance) navigationService.setNavigationInstance(instance);
}
