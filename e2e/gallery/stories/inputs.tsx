/*
 * Puts the text inputs of the UI kit on five screens: plain variants, a message composer, labelled
 * fields, a field focused on mount and search bars. The screens keep what is typed in local state,
 * and several print it, or what was pressed, in a text with an id. Apart from the composer, they
 * share Page as their scrolling frame.
 */
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, View } from 'react-native';
import {
  CompactTextInput,
  DroppableInput,
  FakeTextInputWithLabel,
  LimitedTextInput,
  SearchBar,
  Text,
  TextInput,
  TextInputWithAutoSize,
  TextInputWithMatchers,
  ZInput,
} from 'shared/uiKit';
import { useKeyboardState } from 'shared/uiKit/hooks';
import { URL_REGEX } from 'shared/uiKit/textProcessor';

/**
 * With "handled", a tap on a button or link inside still reaches it while the keyboard is up. The
 * default would spend the first tap on closing the keyboard.
 */
const Page = ({ children }: { children: ReactNode }) => (
  <ScrollView contentContainerStyle={{ padding: 16, gap: 12 }} keyboardShouldPersistTaps="handled">
    {children}
  </ScrollView>
);

function Plain() {
  const { t } = useTranslation();
  const [text, setText] = useState('');
  // Each emoji is two UTF-16 units, so this string has length 8 but shows 4 signs. The field below
  // has a threshold of 7 and a maximum of 11, so counting units puts the text past the threshold
  // and counting signs does not.
  const [reason, setReason] = useState('👷'.repeat(4));
  // Holds digits only; the spaces exist just in the displayed value. The regex adds a space after
  // each pair that something follows, so '0612345678' shows as '06 12 34 56 78' with no space at
  // the end. Typing strips every non-digit again before storing, which keeps the spaces from
  // piling up.
  const [digits, setDigits] = useState('0612345678');
  const [pressed, setPressed] = useState('');
  const matchers = [
    {
      pattern: URL_REGEX,
      style: { color: '#3A83F7', textDecorationLine: 'underline' as const },
      // Copies the matched part, not the whole field, into the text with id pressed.
      onPress: ({ matchedText }: { matchedText: string }) => setPressed(matchedText),
    },
  ];
  return (
    <Page>
      <TextInput placeholder={t('search')} value={text} onChangeText={setText} accessibilityLabel="Plain" />
      <TextInput value={t('history.seeHistory')} disabled accessibilityLabel="Disabled" />
      <TextInput status="erroneous" value="12a" helperText={t('loadMoreError')} accessibilityLabel="Wrong" />
      <TextInput multiline placeholder={t('addPool.reason.placeholder')} accessibilityLabel="Several lines" />
      <LimitedTextInput
        multiline
        maxLength={11}
        maxLengthLabelThreshold={7}
        value={reason}
        onChangeText={setReason}
        accessibilityLabel="Limited"
      />
      <TextInput
        inputMode="email"
        value={digits.replace(/..(?=.)/g, '$& ')}
        onChangeText={(typed) => setDigits(typed.replace(/\D/g, ''))}
        accessibilityLabel="In groups"
      />
      <DroppableInput
        TextInputComponent={TextInputWithMatchers}
        extraTextInputProps={{ matchers, defaultValue: 'Plan: https://plans.example/b/3?v=12 ' }}
        accessibilityLabel="With links"
      />
      <Text id="pressed">{pressed}</Text>
      <CompactTextInput placeholder={t('search')} accessibilityLabel="Compact" />
      <FakeTextInputWithLabel label={t('edit')} value="Anna Berg" />
      <FakeTextInputWithLabel label={t('edit')} loading />
      <FakeTextInputWithLabel label={t('edit')} />
    </Page>
  );
}

/** Names in blue, as a message is written. */
function Composer() {
  const [text, setText] = useState('@Anna kommt');
  return (
    <View style={{ flex: 1, justifyContent: 'flex-end', padding: 16 }}>
      <TextInputWithAutoSize
        accessibilityLabel="Message"
        placeholder="Aa"
        containerStyle={{ maxHeight: 130, borderRadius: 20, backgroundColor: '#F3F3F7' }}
        inputStyle={{ paddingVertical: 8, paddingHorizontal: 16 }}
        onChange={({ nativeEvent }) => setText(nativeEvent.text)}
      >
        {text.split(/(@\w+)/).map((part, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the parts keep their order
          <Text key={index} color={part.startsWith('@') ? 'BLUE_ZELFOR' : undefined}>
            {part}
          </Text>
        ))}
      </TextInputWithAutoSize>
    </View>
  );
}

function Labelled() {
  const { t } = useTranslation();
  const [text, setText] = useState('');
  // Given to the field as defaultValue, not value, so the field keeps its own text while each
  // change is copied here and printed below.
  const [stored, setStored] = useState('Éva');
  return (
    <Page>
      <ZInput label={t('search')} value={text} onChangeText={setText} nativeID="field" placeholder="Aa" showEditIcon />
      <ZInput label={t('edit')} defaultValue={stored} onChangeText={setStored} nativeID="uncontrolled" />
      <Text id="stored">{stored}</Text>
      <ZInput
        label={t('search')}
        value="Plans"
        error
        helperText={t('directory.alreadyExists', { directoryName: 'Plans' })}
      />
      <ZInput label={t('edit')} value="Anna" status="validated" helperText={t('edit')} showEditIcon />
      <ZInput label={t('addPool.reason.placeholder')} multiline numberOfLines={3} defaultValue={'1\n2\n3'} />
      <ZInput label={t('edit')} disabled showEditIcon value="Anna" leftIcon={{ name: 'user-01' }} />
      <ZInput label={t('attachInDirectoryAlert.allFilesAlreadyExist')} />
    </Page>
  );
}

/**
 * Has a page to itself because the field asks for the focus as soon as it mounts.
 */
function AutoFocused() {
  const [text, setText] = useState('');
  return (
    <Page>
      <ZInput label="Code" autoFocus value={text} onChangeText={setText} keyboardType="number-pad" nativeID="code" />
    </Page>
  );
}

function Search() {
  const { t } = useTranslation();
  const [text, setText] = useState('');
  const [isKeyboardShown] = useKeyboardState();
  const [events, setEvents] = useState<string[]>([]);
  // Entries keep their order: typing "ab" letter by letter in the first bar gives 'change:a
  // change:ab'. The second bar shares the text but calls setText directly, so its edits add no
  // entry of their own.
  const log = (event: string) => setEvents((before) => [...before, event]);
  return (
    <Page>
      <SearchBar
        isStatic
        withPlaceholderIcon
        withCancelButton={isKeyboardShown}
        placeholder={t('search')}
        value={text}
        onChange={(next) => {
          log(`change:${next}`);
          setText(next);
        }}
        onClearSearch={() => log('clear')}
        onSubmit={() => log('submit')}
        clearSearchShouldFocus
      />
      <Text id="events">{events.join(' ')}</Text>
      <View style={{ flexDirection: 'row', justifyContent: 'flex-end' }}>
        <SearchBar value={text} onChange={setText} searchIconId="grow" placeholder={t('search')} />
      </View>
    </Page>
  );
}

export const stories = {
  plain: Plain,
  composer: Composer,
  labelled: Labelled,
  'auto-focused': AutoFocused,
  search: Search,
};
