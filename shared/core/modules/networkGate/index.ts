import { type DependencyList, useCallback, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { showInfo } from '../alert';
import { selectIsInternetReachable } from '../app';

type Texts = { readonly title?: string; readonly message?: string };

/**
 * Runs the action, or shows a toast in its place while there is no internet. The result is another function whenever
 * the network, the language or a dependency has changed.
 */
export function useEnsureOnline<Values extends unknown[], Result>(
  action: (...values: Values) => Result,
  dependencies: DependencyList,
  title?: string,
  message?: string,
): (...values: Values) => Result | undefined {
  const isOnline = useSelector(selectIsInternetReachable);
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const latest = useRef(action);
  latest.current = action;
  return useCallback(
    (...values: Values) => {
      if (isOnline) return latest.current(...values);
      dispatch(showInfo({ title: title || t('offlineDefaultTitle'), message: message || t('offlineDefaultMessage') }));
      return undefined;
    },
    [isOnline, title, message, t, dispatch, ...dependencies],
  );
}

/** For entries that are built one by one, such as those of a menu. They must be built again when `ensureOnline` changes. */
export function useNetwork() {
  const isOnline = useSelector(selectIsInternetReachable);
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const ensureOnline = useCallback(
    <Action extends (...values: never[]) => unknown>(action: Action, texts?: Texts): Action | (() => void) => {
      if (isOnline) return action;
      const { title, message } = texts ?? { title: t('offlineDefaultTitle'), message: t('offlineDefaultMessage') };
      return () => void dispatch(showInfo({ title, message }));
    },
    [isOnline, t, dispatch],
  );
  return { ensureOnline, isOnline };
}
