export { getNavigationSwitch } from './getNavigationSwitch';
