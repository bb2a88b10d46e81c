export { displayUpdateAlert, goToStore, shouldForceUpdate } from './forcedUpdate';
