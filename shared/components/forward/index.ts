export { ForwardMessageSelectionFlow } from './ForwardMessageSelectionFlow';
export { ExplorationHeader } from './roomSelection/ExplorationHeader';
export { RoomSelection } from './roomSelection/RoomSelection';
