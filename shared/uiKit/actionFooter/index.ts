export { ActionFooter, type ActionFooterProps } from './ActionFooter';
