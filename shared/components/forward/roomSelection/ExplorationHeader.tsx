/*
 * Puts two headers on top of each other: the upper one takes whatever header properties the caller
 * gives, the lower one holds only the search field. The typed text lives here, and the caller
 * hears of each change.
 */
import { type ComponentProps, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DefaultLayoutHeader, SearchBar } from 'shared/uiKit';

type ExplorationHeaderProps = ComponentProps<typeof DefaultLayoutHeader> & {
  onSearchText: (text: string) => void;
  placeholder: string;
};

/** A header over the field in which people look for something in the list below. */
export function ExplorationHeader({ onSearchText, placeholder, ...header }: ExplorationHeaderProps) {
  // Starts empty without telling the caller, whose own search text therefore has to start empty
  // too.
  const [text, setText] = useState('');
  const search = (next: string) => {
    setText(next);
    onSearchText(next);
  };
  return (
    <>
      <DefaultLayoutHeader noDivider {...header} />
      <DefaultLayoutHeader
        disableSafeAreaBehavior
        headerOverflow
        centerHeader={false}
        header={
          <View style={styles.field}>
            <SearchBar isStatic withPlaceholderIcon placeholder={placeholder} value={text} onChange={search} />
          </View>
        }
      />
    </>
  );
}

const styles = StyleSheet.create({ field: { flex: 1 } });
