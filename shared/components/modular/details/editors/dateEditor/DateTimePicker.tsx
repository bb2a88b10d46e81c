/*
 * Looks up the picker's texts under `dateTimePicker.`; callers can't pass `translate` or `locale`,
 * as both come from i18next.
 */
import { useTranslation } from 'react-i18next';
import { type DateTimePickerProps, DateTimePicker as KitDateTimePicker } from 'shared/uiKit';

/** The kit's picker in the app's language. */
export function DateTimePicker(props: Omit<DateTimePickerProps, 'translate' | 'locale'>) {
  const { t, i18n } = useTranslation();
  return <KitDateTimePicker {...props} translate={(key) => t(`dateTimePicker.${key}`)} locale={i18n.language} />;
}
