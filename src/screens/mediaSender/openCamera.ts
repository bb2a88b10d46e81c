import { navigationService } from 'src/navigation';
import type { MediaSenderParams } from './types';

/** What the camera brings back when it has more files. */
export type KeptChoices = Pick<MediaSenderParams, 'savedCaption' | 'uploadQuality'>;

/** Shows the camera with the files that wait for the place. */
export const openCamera = (context: MediaSenderParams['context'], { savedCaption, uploadQuality }: KeptChoices) =>
  navigationService.navigate('Camera', {
    context,
    savedCaption,
    transition: 'fromPreview',
    uploadQuality,
    preventRecording: context.type === 'modularFolder',
  });
