/** A phone has one app, a browser many tabs. */
export { followLines as followTogether } from './followLines';
