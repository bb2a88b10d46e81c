export { FileCard } from './FileCard';
