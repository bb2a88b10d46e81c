export * as actions from './actions';
export { getDownloadMediaLoadingId, getShareMediaLoadingId } from './actions';
export { carouselSagas, mediaSagas } from './workflows';
