export { ImageQualityActionButton } from './ImageQualityActionButton';
export { ImageQualitySelectionSheet } from './ImageQualitySelectionSheet';
export { useMediaSenderDefaultImageQuality } from './useMediaSenderDefaultImageQuality';
