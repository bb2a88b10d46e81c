import dayjs from 'dayjs';
import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

const getToday = () => dayjs().startOf('day').valueOf();

/** Everything on the screen that names a day waits for the same midnight. */
const waiting = new Set<() => void>();
let stopWaiting = () => {};

function startWaiting(): void {
  const tellAll = () => {
    for (const notify of waiting) notify();
  };
  let timer: ReturnType<typeof setTimeout>;
  const waitForMidnight = () => {
    timer = setTimeout(() => {
      waitForMidnight();
      tellAll();
    }, dayjs().endOf('day').diff(dayjs()) + 1);
  };
  waitForMidnight();
  // A sleeping phone doesn't count the time: it may wake up in another day.
  const appState = AppState.addEventListener('change', tellAll);
  stopWaiting = () => {
    clearTimeout(timer);
    appState.remove();
  };
}

function subscribe(notify: () => void): () => void {
  if (waiting.size === 0) startWaiting();
  waiting.add(notify);
  return () => {
    waiting.delete(notify);
    if (waiting.size === 0) stopWaiting();
  };
}

/** The beginning of the day. Phones show a list for days on end, and at midnight "today" becomes "yesterday". */
export const useToday = (): number => useSyncExternalStore(subscribe, getToday);
