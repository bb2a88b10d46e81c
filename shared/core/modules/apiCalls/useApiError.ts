import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { showError } from '../alert';

/** Shows a toast for every new error, and gives its text for as long as the error lasts. */
export function useApiError(error: unknown, key = 'serverError'): string {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const text = error ? t(key) : '';
  useEffect(() => {
    if (error) dispatch(showError({ title: text }));
  }, [error, text, dispatch]);
  return text;
}
