import { useUserContactInfos } from 'shared/components/contactInfos';
import { LoaderStatus } from 'shared/core/modules/loader/types';
import { UserContactInfoSheetDefinition } from './definition';
import { UserContactInfoContent } from './UserContactInfoContent';

export { UserContactInfoContent, UserContactInfoSheetDefinition };

function UserContactInfo({ userId, onClose }: { userId: string; onClose: () => void }) {
  const { userContactInfos, isOutsider, status } = useUserContactInfos(userId);
  return (
    <UserContactInfoSheetDefinition.Paper>
      {userContactInfos && (
        <UserContactInfoContent
          onClose={onClose}
          userContactInfos={userContactInfos}
          isOutsider={isOutsider}
          isLoading={status === LoaderStatus.LOADING}
        />
      )}
    </UserContactInfoSheetDefinition.Paper>
  );
}

/**
 * How to reach a person. Names stand everywhere in a conversation, so each of them opens it with `useOrphan`: until then
 * there is no sheet at all.
 */
export const UserContactInfoSheet = UserContactInfoSheetDefinition.create(() => UserContactInfo);
