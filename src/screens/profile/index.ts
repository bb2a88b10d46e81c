export { MyProfileDetails } from './MyProfileDetails';
export { MyProfilePanel } from './MyProfilePanel';
export { MyRole } from './MyRole';
export { NotificationPanel } from './notifications';
