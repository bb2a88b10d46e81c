import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { UserPoolRole } from 'shared/core/domain/roles';
import { selectRoomMembersDetails } from 'shared/core/modules/room';
import { compareStrings } from 'shared/core/runtime/helpers';

/** A member as lists show them. `role` is what there is to say about them, in words. */
export type MemberRow = { id: string; name: string; role?: string };

/** Who is in the room, by name. */
export function useRoomMembers({ roomId }: { roomId: string }): readonly MemberRow[] {
  const { t } = useTranslation();
  const members = useSelector(selectRoomMembersDetails(roomId));
  return useMemo(() => {
    const rows = members.map(({ id, name, role, isResponsible }): MemberRow => {
      if (role === UserPoolRole.EXTERNAL) return { id, name, role: t('external') };
      return { id, name, role: isResponsible ? t('responsible') : undefined };
    });
    return rows.sort((one, other) => compareStrings(one.name, other.name));
  }, [members, t]);
}
