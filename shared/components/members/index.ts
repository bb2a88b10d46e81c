export { MemberList } from './MemberList';
export { NoColleagues } from './NoColleagues';
export { SelectRoomMembers } from './SelectRoomMembers';
export { type SelectableUser, useSelectableUsers } from './useSelectableUsers';
