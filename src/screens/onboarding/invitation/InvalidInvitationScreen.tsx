/*
 * Tells people that their invitation can't be used, and lets them close that message. The header's
 * cross, the button in the content and the back action all end in the same dispatch, which sets
 * the invite status to 'unknown'. Nothing here navigates by itself.
 */
import { useDispatch } from 'react-redux';
import { AuthScreenWrapper, OnlyBackHeader, useOnBack } from 'shared/components/auth';
import { InvalidInvitation } from 'shared/components/auth/invalidInvitation';
import { updateInviteState } from 'shared/core/modules/app';
import type { ScreenRecord } from 'src/navigation';

/** Forgets the invitation: everybody then comes to where they would be without it. */
function useCloseInvitation(): () => void {
  const dispatch = useDispatch();
  return () => dispatch(updateInviteState({ status: 'unknown' }));
}

const CloseHeader = () => <OnlyBackHeader icon="x-close" goBack={useCloseInvitation()} />;

export const InvalidInvitationScreen: ScreenRecord = {
  Component: function InvalidInvitationRoute() {
    const close = useCloseInvitation();
    // Without this, going back would bypass the dispatch and the invitation would stay in the
    // store.
    useOnBack(close);
    return (
      <AuthScreenWrapper>
        <InvalidInvitation onClose={close} />
      </AuthScreenWrapper>
    );
  },
  NavigationOptions: { header: () => <CloseHeader /> },
};
