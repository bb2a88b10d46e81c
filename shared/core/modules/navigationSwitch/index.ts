export { getNavigationSwitch } from './getNavigationSwitch';
export { initialVerifyInvitationLinkSaga, userConnectedSaga } from './invitations';
