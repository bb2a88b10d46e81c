export { EditSchemaVisibilityForRoom } from './EditSchemaVisibilityForRoom';
export { NewRoomPanel, NewRoomSchemaSection } from './NewRoomSchemaSection';
