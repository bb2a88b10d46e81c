export { VideoPlayer } from './VideoPlayer';
export { useVideoPlayerContext, VideoPlayerContext, type VideoPlayerHandle } from './VideoPlayerContext';
export { VideoPlayerSlider } from './VideoPlayerSlider';
export { millisecondsToSecondsAndCentiseconds } from './writeDuration';
