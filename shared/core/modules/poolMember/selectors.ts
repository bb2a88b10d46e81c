import type { PoolMemberSlice } from './types';

/** As the back end sent them. Screens read them through the offline bundle, with what is not sent yet. */
export const selectRawPoolMembers = ({ poolMember }: PoolMemberSlice) => poolMember.poolMembers;
