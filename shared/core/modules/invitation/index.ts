export { initialVerifyInvitationLinkSaga, userConnectedSaga } from './workflows';
