import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { normalizeSoughtText, normalizeTextForSearch } from 'shared/core/domain/condition';
import { Color, Spacing } from 'shared/uiKit';
import { SearchBar } from 'shared/uiKit/searchBar';
import { NoResultFooter, ZSelectionList } from 'shared/uiKit/selectionList';
import { useCountryCodes } from './countryCodes';

type CountryPickerProps = { selectedCode: string; onChangeCode: (dialCode: string) => void };

/** All countries, found by their name or by their calling code. */
export function CountryPicker({ selectedCode, onChangeCode }: CountryPickerProps) {
  const { t } = useTranslation();
  const { countryCodeItems, countryCodeMap, dialCodeMap } = useCountryCodes();
  const [searchText, setSearchText] = useState('');
  const wanted = normalizeSoughtText(searchText);
  const found = countryCodeItems.filter(({ label }) => normalizeTextForSearch(label).includes(wanted));
  const selected = dialCodeMap.get(selectedCode)?.code;
  return (
    <View style={styles.panel}>
      <View style={styles.search}>
        <SearchBar isStatic value={searchText} onChange={setSearchText} placeholder={t('search')} />
      </View>
      {found.length === 0 && <NoResultFooter />}
      <ZSelectionList
        items={found}
        searchText={searchText}
        selected={selected ? [selected] : []}
        setSelected={([code = '']) => {
          const country = countryCodeMap.get(code);
          if (country) onChangeCode(country.dial_code);
        }}
        minSelection={1}
        keyboardShouldPersistTaps="handled"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, backgroundColor: Color.WHITE },
  search: { paddingHorizontal: Spacing.S16, paddingVertical: Spacing.S12 },
});
