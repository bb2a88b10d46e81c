import type { ScreenRecords } from 'src/navigation';
import { MediaSenderScreen } from './MediaSenderScreen';
import type { MediaSenderParams } from './types';

export type * from './types';
export { MediaSenderScreen };

/** The second one is for what other apps share. */
export type MediaSenderRoutes = { MediaSender: MediaSenderParams; ShareMediaSender: MediaSenderParams };
export const mediaSenderScreens: ScreenRecords<MediaSenderRoutes> = {
  MediaSender: MediaSenderScreen,
  ShareMediaSender: MediaSenderScreen,
};
