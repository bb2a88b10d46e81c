/*
 * Draws a header that a search field can cover, and reports the typed text through `onFilterSet`.
 * The general header keeps the mode and the text, and hands its `children` a function that begins
 * the search; the simple one fills these in with a layout header, a search button and an optional
 * button back. The caller holds the filter and applies it to its own list, while the text in the
 * field lives here.
 */
import { type ComponentProps, type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import {
  ColorStyle,
  DefaultLayoutHeader,
  HeaderIconButton,
  HeaderSide,
  type IconProps,
  SearchBar,
  styleObject,
} from 'shared/uiKit';

type SearchHeaderProps = {
  /**
   * Gets the text at each change, and an empty one when the search is quit.
   */
  onFilterSet: (text: string) => void;
  placeholder?: string;
  autoFocus?: boolean;
  /**
   * Called last, when the filter has been emptied already.
   */
  onQuitSearch?: () => void;
  /** Draws the header as it is outside of a search. */
  children: (openSearch: () => void) => ReactNode;
};

/** A header that turns into a search field. */
export function SearchHeader({
  onFilterSet,
  placeholder,
  autoFocus = false,
  onQuitSearch,
  children,
}: SearchHeaderProps) {
  const { t } = useTranslation();
  const [mode, setMode] = useState<'DEFAULT' | 'SEARCHING'>('DEFAULT');
  const [text, setText] = useState('');

  // Sets both texts together, as the field shows one and the caller filters by the other.
  function search(next: string): void {
    setText(next);
    onFilterSet(next);
  }
  // Goes through `search`, so that the caller's list isn't left narrowed by a text that no field
  // shows any more.
  function quit(): void {
    search('');
    setMode('DEFAULT');
    onQuitSearch?.();
  }
  // The usual header stays mounted during a search. It gives this view its height, which the field
  // laid over it takes on, as an absolutely placed view adds none.
  return (
    <View>
      {children(() => setMode('SEARCHING'))}
      {mode === 'SEARCHING' && (
        <View style={styles.over}>
          <DefaultLayoutHeader
            noDivider
            centerHeader={false}
            headerOverflow
            headerLeft={
              <HeaderSide>
                <HeaderIconButton icon="chevron-left" accessibilityLabel={t('close')} onPress={quit} />
              </HeaderSide>
            }
            header={
              <View style={styles.field}>
                <SearchBar isStatic value={text} onChange={search} placeholder={placeholder} autoFocus={autoFocus} />
              </View>
            }
          />
        </View>
      )}
    </View>
  );
}

/**
 * The props of the layout header are passed on, with two exceptions: `id` goes to the button back,
 * and `headerRight` is drawn after the search button. The rest is spread last, so a `headerLeft`
 * given here replaces the button back.
 */
type SimpleSearchHeaderProps = Omit<SearchHeaderProps, 'children' | 'autoFocus'> &
  Omit<ComponentProps<typeof DefaultLayoutHeader>, 'children'> & {
    leftIcon?: IconProps['name'];
    /**
     * Without it there is no button back.
     */
    onGoBackPress?: () => void;
  };

/** The usual header of a panel or a screen, with a button that begins a search. */
export function SimpleSearchHeader({
  id,
  leftIcon = 'chevron-left',
  onFilterSet,
  onGoBackPress,
  placeholder,
  headerRight,
  onQuitSearch,
  ...header
}: SimpleSearchHeaderProps) {
  const { t } = useTranslation();
  // The field is mounted only when a search begins, so `autoFocus` takes effect then and not when
  // the header appears.
  return (
    <SearchHeader autoFocus onFilterSet={onFilterSet} placeholder={placeholder} onQuitSearch={onQuitSearch}>
      {(openSearch) => (
        <DefaultLayoutHeader
          headerLeft={
            onGoBackPress && (
              <HeaderSide>
                <HeaderIconButton
                  id={id ?? 'ide2e-simple-search-header-back'}
                  icon={leftIcon}
                  accessibilityLabel={t('close')}
                  onPress={onGoBackPress}
                />
              </HeaderSide>
            )
          }
          headerRight={
            <HeaderSide>
              <HeaderIconButton icon="search-md" accessibilityLabel={t('search')} onPress={openSearch} />
              {headerRight}
            </HeaderSide>
          }
          {...header}
        />
      )}
    </SearchHeader>
  );
}

const styles = StyleSheet.create({
  // A title of two lines makes the header below it higher.
  over: {
    ...StyleSheet.absoluteFill,
    ...styleObject.borderBottom,
    justifyContent: 'center',
    backgroundColor: ColorStyle.BACKGROUND_LIGHT,
  },
  field: { flex: 1 },
});
