export { AppMenu } from './AppMenu';
