export {
  useEffectCallOrdered,
  useTrackEventOnce,
  useTrackEventOnceConditionnally,
  useTrackEventOnceWithData,
  useTrackPage,
} from './hooks';
export { selectTrackDataViewHome, selectTrackDataViewLoginPhone } from './selectors';
