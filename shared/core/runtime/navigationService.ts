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

/** They alone hold what another app has shared, until it's sent or dropped. */
const SHARE_SCREENS: readonly string[] = ['RoomSelection', 'ShareMediaSender'];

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

  /**
   * Goes back to the screen when it's in the stack already, unless the params hold `push` or a share waits in between.
   * On the way home people come by that.
   */
  navigate(screen: string, params?: RouteParams): void {
    const name = CONVERSATION_TABS.includes(screen) ? 'Conversation' : screen;
    const stepsToShare = this.countStepsToShareOver(name);
    const options = { pop: stepsToShare === undefined };
    if (params?.push === true) {
      this.dispatch(StackActions.push(screen, params));
    } else if (screen === 'Home' && stepsToShare !== undefined) {
      if (stepsToShare > 0) this.dispatch(StackActions.pop(stepsToShare));
    } else if (screen === 'Conversation') {
      this.dispatch(CommonActions.navigate(screen, this.keepWayBack(params), options));
    } else if (name === 'Conversation') {
      this.dispatch(CommonActions.navigate(name, { ...this.keepWayBack(params), screen }, options));
    } else {
      this.dispatch(CommonActions.navigate(screen, params, options));
    }
  }

  /** From the screen in front down to a share that still waits, if going back to the named screen would drop it. */
  countStepsToShareOver(name: string): number | undefined {
    const routes = activeRouteOf(this.getRootState())?.state?.routes ?? [];
    const position = routes.findLastIndex((route) => SHARE_SCREENS.includes(route.name));
    const isOver = position > routes.findLastIndex((route) => route.name === name);
    return isOver ? routes.length - 1 - position : undefined;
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

  /** Goes on to the screen from one that is done with: it's never come back to, also where the other isn't below it. */
  leaveFor(screen: string, params?: RouteParams): void {
    const routes = activeRouteOf(this.getRootState())?.state?.routes ?? [];
    if (routes.some(({ name }) => name === screen)) this.navigate(screen, params);
    else this.replace(screen, params);
  }

  reset(name: string, params?: RouteParams): void {
    this.dispatch(CommonActions.reset({ index: 0, routes: [{ name, params }] }));
  }

  /** Leaves the current screen; given a name, leaves that route and all above it. */
  goBack(name?: string): void {
    const state = name === undefined ? undefined : this.getCurrentState();
    const position = state?.routes.findLastIndex((route) => route.name === name) ?? 0;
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

  /**
   * Calls the listener as soon as something else is on screen: another screen, or the same one about another room. Gives
   * the function that stops waiting for it.
   */
  onceElsewhere(listener: () => void): () => void {
    const here = this.getPlace();
    const stop = container.addListener('state', () => {
      if (this.getPlace() === here) return;
      stop();
      listener();
    });
    return stop;
  }

  private getPlace(): string {
    const stack = activeRouteOf(this.getRootState());
    const screen = activeRouteOf(stack?.state);
    const { roomId } = (screen?.params ?? {}) as { roomId?: string };
    return [stack?.key, screen?.key, roomId].join(' ');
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
    this.navigate('ConversationMessenger', { roomId, hasSent: true });
  }
}

export const navigationService = new NavigationService();

/** For the container's `ref`. */
export function setNavigationContainer(instance: Container | null): void {
  if (instance) navigationService.setNavigationInstance(instance);
}
