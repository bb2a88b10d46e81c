export { MemberList } from './MemberList';
export { SelectRoomMembers } from './SelectRoomMembers';
export { type SelectableUser, useSelectableUsers } from './useSelectableUsers';
