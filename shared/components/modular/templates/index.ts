export { SelectChecklistTemplate } from './SelectChecklistTemplate';
