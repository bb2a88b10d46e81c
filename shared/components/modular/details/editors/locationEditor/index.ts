export { LocationEditor } from './LocationEditor';
