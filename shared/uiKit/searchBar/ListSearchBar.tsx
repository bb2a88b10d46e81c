/*
 * Sets up the static SearchBar for use above a list, with the caller holding the text.
 */
import { useTranslation } from 'react-i18next';
import { useKeyboardState } from '../hooks';
import { SearchBar } from './SearchBar';

type ListSearchBarProps = { value: string; onChange: (text: string) => void };

/** Stands above a list, to find something in it. */
export function ListSearchBar(props: ListSearchBarProps) {
  const { t } = useTranslation();
  // Cancelling dismisses the keyboard, so the button goes away along with it.
  const [isKeyboardShown] = useKeyboardState();
  return (
    <SearchBar {...props} isStatic withPlaceholderIcon withCancelButton={isKeyboardShown} placeholder={t('search')} />
  );
}
