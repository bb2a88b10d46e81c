import type { VideoViewProps } from './contract';

export type * from './contract';

/** The player is loaded with the first video: the app's start doesn't wait for it. */
export function VideoView(props: VideoViewProps) {
  const { PhoneVideoView } = require('./PhoneVideoView') as typeof import('./PhoneVideoView');
  return <PhoneVideoView {...props} />;
}
