import dayjs from 'dayjs';
import type { TFunction } from 'i18next';
import { useTranslation } from 'react-i18next';
import { capitalise } from 'shared/core/runtime/helpers';
import { useToday } from 'shared/uiKit/hooks';

/** As short as it can be said: the time, the day of the week, or the date. */
function formatHomeDate(date: Date, today: number, t: TFunction): string {
  const day = dayjs(date);
  if (day.isSame(today, 'day')) return day.format('LT');
  const yesterday = dayjs(today).subtract(1, 'day');
  if (day.isSame(yesterday, 'day')) return t('yesterday');
  const isRecent = !day.isBefore(dayjs(today).subtract(7, 'day'));
  return isRecent ? capitalise(day.format('dddd')) : day.format('L');
}

export function useHomeDateFormat(date: Date | undefined): string {
  const { t } = useTranslation();
  const today = useToday();
  return date ? formatHomeDate(date, today, t) : '';
}
