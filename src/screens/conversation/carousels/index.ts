export { RoomCarousel } from './RoomCarousel';
export { StackCarousels } from './StackCarousels';
