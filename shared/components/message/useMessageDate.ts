import { useTranslation } from 'react-i18next';
import { useToday } from 'shared/uiKit/hooks';
import { formatDate } from './rules';

/** When a message was written. It's said anew when the day or the language changes. */
export function useMessageDate(date: Date): string {
  useTranslation();
  useToday();
  return formatDate(date);
}
