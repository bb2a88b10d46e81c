export { DateEditor } from './DateEditor';
export { DateTimePicker } from './DateTimePicker';
