export { DetailsAdvancedSections } from './DetailsAdvancedSections';
