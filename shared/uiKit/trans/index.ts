export { Trans } from './Trans';
