import dayjs from 'dayjs';
import { useSyncExternalStore } from 'react';

const getToday = () => dayjs().startOf('day').valueOf();

function subscribe(notify: () => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const waitForMidnight = () => {
    timer = setTimeout(() => {
      notify();
      waitForMidnight();
    }, dayjs().endOf('day').diff(dayjs()) + 1);
  };
  waitForMidnight();
  return () => clearTimeout(timer);
}

/** The beginning of the day. Phones show a list for days on end, and at midnight "today" becomes "yesterday". */
export const useToday = (): number => useSyncExternalStore(subscribe, getToday);
