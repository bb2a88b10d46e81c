import type { NavigationProp, ParamListBase, RouteProp } from '@react-navigation/native';

type Navigation = NavigationProp<ParamListBase>;

/** The tabs of a conversation carry no room of their own: the route above them does. */
const CONVERSATION_ROUTES: readonly string[] = [
  'Conversation',
  'ConversationFolder',
  'ConversationMessenger',
  'PhotoTab',
];

/** Reads and writes the parameters of one screen. */
export class RouteService<Params extends object = Record<string, unknown>> {
  constructor(
    readonly navigation: Navigation,
    readonly route: RouteProp<ParamListBase>,
    readonly conversationContextValue: Readonly<Record<string, unknown>>,
  ) {}

  shouldUseConversationContext(): boolean {
    return CONVERSATION_ROUTES.includes(this.route.name);
  }

  getParams(): Partial<Params> | undefined {
    const params = this.shouldUseConversationContext() ? this.conversationContextValue : this.route.params;
    return params as Partial<Params> | undefined;
  }

  getParam<Name extends keyof Params>(name: Name): Params[Name] | undefined;
  getParam<Name extends keyof Params, Fallback>(name: Name, fallback: Fallback): NonNullable<Params[Name]> | Fallback;
  getParam(name: keyof Params, fallback?: unknown) {
    return this.getParams()?.[name] ?? fallback;
  }

  /** Changes these parameters and keeps the others. */
  setParams(params: Partial<Params>): void {
    this.navigation.setParams(params);
  }

  /** The same on the route that holds the screen's navigator. */
  setParentParams(params: object): void {
    this.navigation.getParent()?.setParams(params);
  }
}
