export { RoomCarousel } from './RoomCarousel';
