export { getFriendlyUserLabel } from './getFriendlyUserLabel';
export { UserEditor } from './UserEditor';
export { useUserDropdownItems } from './useUserDropdownItems';
