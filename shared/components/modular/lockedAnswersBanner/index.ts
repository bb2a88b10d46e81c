export { LockedAnswersBanner } from './LockedAnswersBanner';
