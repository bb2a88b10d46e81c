export { useAttachMenuItems } from './attachItems';
export { useAnswerMenuItems, useForwardMenuItems } from './conversationItems';
export { copyMessageToClipboard, useCopyTextMenuItems, useShareAndCopyGeolocationMenuItems } from './copyItems';
export { useEditCaptionMenuItems, useEditTextMenuItems, useEditTranscriptionMenuItems } from './editItems';
export { type OpenPhotoEditor, useImageItems } from './imageItems';
export { navigateToReceiptList, useInfoMenuItems, useNativeInfoMenuItems } from './infoItems';
export { useModerationMenuItems, useNotPersistedMenuItems, useRemoveMenuItems } from './removalItems';
export type { MessageMenuItem, MessageMenuItems } from './types';
