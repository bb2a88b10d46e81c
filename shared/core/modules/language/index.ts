export { firebaseLanguageService } from './firebaseLanguageService';
