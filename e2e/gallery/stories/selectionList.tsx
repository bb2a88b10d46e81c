/*
 * Shows selection lists with plain and detailed rows, as a skeleton, with ten thousand items, and
 * inside a sheet. In the basic story the lists keep their own selection; in the detailed and long
 * ones the story holds the selected ids and the search text and passes both down. A bare FlashList
 * over the same ten thousand items serves as a baseline for the long list.
 */
import { FlashList } from '@shopify/flash-list';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import {
  Button,
  generateAvatarProps,
  SearchBar,
  type SelectionListItem,
  Sheet,
  Text,
  ZSelectionList,
  ZSelectionListItemDetailed,
  ZSelectionListItemDetailedSkeleton,
  ZSelectionListSkeleton,
  ZSelectionListUncontrolled,
} from 'shared/uiKit';

const names = ['Éva Müller', 'Jean-Baptiste Poquelin', 'Slab <2 m', 'نور الهدى', 'Zoë Ångström', 'Käte Groß'];
/**
 * Identifiers are the indices as strings, '0' to '5'. Row 3 is disabled, row 1 gets empty avatar
 * initials, and even rows carry a long line of details while odd ones have a phone number.
 */
const people: readonly SelectionListItem[] = names.map((label, index) => ({
  identifier: `${index}`,
  label,
  disabled: index === 3,
  value: {
    avatarProps: generateAvatarProps(undefined, index === 1 ? '' : label.slice(0, 2)),
    details: index % 2 ? '+33 6 12 34 56 78' : 'Bauleitung, Rohbau und Ausbau im Haus Nord',
  },
}));

function Basic() {
  const { t } = useTranslation();
  // Edit, at index 2, is disabled, yet the second list below starts with it selected. Only del, at
  // index 3, has an icon of its own.
  const items = ['share', 'archive', 'edit', 'del'].map((key, index) => ({
    identifier: key,
    label: t(key),
    disabled: index === 2,
    icon: index === 3 ? 'trash-01' : undefined,
  }));
  return (
    <View style={{ gap: 16, backgroundColor: '#F3F3F7', flex: 1 }}>
      <ZSelectionListUncontrolled items={items} defaultValue="share" minSelection={1} disableScroll />
      <ZSelectionListUncontrolled
        items={items}
        defaultValue={['share', 'edit']}
        isMultiple
        selectAll
        leftIcon="flag-03"
        disableScroll
      />
    </View>
  );
}

function Detailed() {
  // The search bar only edits this text; the filtering is left to the list, which receives it as
  // labelFilter.
  const [filter, setFilter] = useState('');
  // Starts with the disabled person, so a selected row that cannot be toggled is on screen from
  // the beginning.
  const [selected, setSelected] = useState<string[]>(['3']);
  return (
    <View style={{ flex: 1 }}>
      <View style={{ padding: 16 }}>
        <SearchBar isStatic withPlaceholderIcon value={filter} onChange={setFilter} />
      </View>
      <ZSelectionList
        items={people}
        selected={selected}
        setSelected={setSelected}
        isMultiple
        selectAll
        labelFilter={filter}
        renderItem={(item) => <ZSelectionListItemDetailed item={item} />}
        keyboardShouldPersistTaps="handled"
        footer={<Button variant="QUATERNARY" icon="plus" text="Mehr" />}
        isLoadingMore
        hasError
      />
      <Text id="selected">{selected.join(' ')}</Text>
    </View>
  );
}

const Loading = () => (
  <ZSelectionListSkeleton SkeletonComponent={ZSelectionListItemDetailedSkeleton} length={8} isMultiple selectAll />
);

/**
 * Made once outside the components, so typing in the search bar does not create a new array. Names
 * and values repeat every six items while the number keeps labels distinct: item 7 is "7
 * Jean-Baptiste Poquelin" and shares its value with person 1. The disabled flag is not copied, so
 * these items leave it unset.
 */
const manyItems = Array.from({ length: 10_000 }, (_, index) => ({
  identifier: `${index}`,
  label: `${index} ${names[index % names.length]}`,
  value: people[index % people.length]?.value,
}));

/** Ten thousand people, found by typing. */
function Long() {
  const [filter, setFilter] = useState('');
  // Selection is separate from the filter, so changing the search text does not by itself alter
  // the selected ids.
  const [selected, setSelected] = useState<string[]>([]);
  return (
    <View style={{ flex: 1 }}>
      <SearchBar isStatic value={filter} onChange={setFilter} />
      <ZSelectionList
        items={manyItems}
        selected={selected}
        setSelected={setSelected}
        isMultiple
        selectAll
        labelFilter={filter}
        renderItem={(item) => <ZSelectionListItemDetailed item={item} />}
        keyboardDismissMode="on-drag"
      />
    </View>
  );
}

/** As many rows with nothing but their texts, to compare with. */
const Bare = () => (
  <FlashList
    testID="bare"
    data={manyItems}
    keyExtractor={({ identifier }) => identifier}
    renderItem={({ item }) => (
      <View style={{ height: 48 }}>
        <Text>{item.label}</Text>
      </View>
    )}
  />
);

/**
 * A bottom sheet on native and a popup on the web. Paper, header and content below come from this
 * same object, which ties them to its variants.
 */
const popup = Sheet({ native: 'bottom', web: 'popup' });

/**
 * The list needs a bounded height to scroll in, which the content provides; noPadding lets the
 * rows reach the edges.
 */
const Picker = ({ title, onClose }: { title: string; onClose: () => void }) => (
  <popup.Paper>
    <popup.Header onClose={onClose}>{title}</popup.Header>
    <popup.GrowingContent noPadding height={500}>
      <Long />
    </popup.GrowingContent>
  </popup.Paper>
);

/**
 * Takes a function that returns the component, not the component itself.
 */
const PickerSheet = popup.create(() => Picker);

function InSheet() {
  // The title is fixed here, so open needs no arguments. The sheet appears through sheet.element,
  // which must stay rendered below.
  const sheet = PickerSheet.use({ title: 'Picker' });
  return (
    <View style={{ flex: 1, padding: 16 }}>
      <Button id="open" text="Open" onPress={() => sheet.open()} />
      {sheet.element}
    </View>
  );
}

export const stories = {
  basic: Basic,
  detailed: Detailed,
  loading: Loading,
  long: Long,
  bare: Bare,
  sheet: InSheet,
};
