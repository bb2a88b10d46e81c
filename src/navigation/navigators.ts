/*
 * Creates the drawer and the stacks once, when the module loads. Made during a render, each would
 * be a new component type, and React would mount its screens anew.
 */
import { createStackNavigator } from '@react-navigation/stack';
import { createDrawerNavigator } from './drawer';

export const DrawerNavigator = createDrawerNavigator();
export const HomeStackNavigator = createStackNavigator();
export const DevScreenNavigator = createStackNavigator();
export const AuthStackNavigator = createStackNavigator();
export const OnboardingStackNavigator = createStackNavigator();
export const InvalidInvitationStackNavigator = createStackNavigator();
export const SSOElevationStackNavigator = createStackNavigator();
