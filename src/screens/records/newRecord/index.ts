export { NewRecordButton } from './NewRecordButton';
