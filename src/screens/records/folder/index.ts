export { WorksiteFolderScreen } from './WorksiteFolderScreen';
