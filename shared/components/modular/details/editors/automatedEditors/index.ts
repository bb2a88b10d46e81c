export { AutomatedCreatedAtEditor } from './AutomatedCreatedAtEditor';
export { AutomatedCreatedByEditor } from './AutomatedCreatedByEditor';
