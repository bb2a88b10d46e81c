export { recenterOpenRow, SwipeRow, type SwipeRowHandle } from './SwipeRow';
