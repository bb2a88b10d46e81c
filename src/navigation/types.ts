import type { ParamListBase, RouteProp } from '@react-navigation/native';
import type { StackNavigationOptions, StackNavigationProp } from '@react-navigation/stack';
import type { ComponentType } from 'react';

/**
 * What a route shows. The component takes no properties: it reads its parameters through `useRouteService`. A screen
 * without options gets the stack's standard header.
 */
export type ScreenRecord = {
  readonly Component: ComponentType;
  readonly NavigationOptions?:
    | StackNavigationOptions
    | ((screen: {
        readonly route: RouteProp<ParamListBase>;
        readonly navigation: StackNavigationProp<ParamListBase>;
      }) => StackNavigationOptions);
  /** For a screen that may be open for several things at once: the way to it leads back to the one for the same thing only. */
  readonly getId?: (route: { readonly params?: object }) => string;
};

/**
 * The screens of one feature, by route. `Routes` says which parameters each route takes, `undefined` for none:
 *
 *     export type SignInRoutes = { Welcome: undefined; ConfirmationCode: ConfirmationCodeParams };
 *     export const signInScreens: ScreenRecords<SignInRoutes> = { Welcome: WelcomeScreen, … };
 *
 * Both stand in the feature's `index.ts`, and `routes.ts` names each of them once.
 */
export type ScreenRecords<Routes> = { readonly [Name in keyof Routes]: ScreenRecord };
