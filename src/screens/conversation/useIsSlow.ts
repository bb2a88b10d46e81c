import { useDebounce } from 'shared/uiKit/hooks';

/** What is on the phone already shows before anybody has to be told that it's coming. */
const QUICK_MS = 500;

export const useIsSlow = (isComing: boolean): boolean => useDebounce(isComing, QUICK_MS) && isComing;
