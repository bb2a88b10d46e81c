export { useSteadyWhileTouched } from './useSteadyWhileTouched';
export { WindowedList, type WindowedListHandle } from './WindowedList';
