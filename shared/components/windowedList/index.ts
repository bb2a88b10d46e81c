export { WindowedList, type WindowedListHandle } from './WindowedList';
