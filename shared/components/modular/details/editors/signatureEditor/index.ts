export { SignatureEditor } from './SignatureEditor';
export { SignatureViewer } from './SignatureViewer';
