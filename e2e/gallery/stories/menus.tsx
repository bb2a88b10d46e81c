/*
 * Shows two kinds of menu: action sheets opened by boolean state, and context menus built from a
 * list of actions. The first screen logs chosen options and the back presses that reach it. In the
 * second, two buttons share one global menu through useGlobal, while a row opens its own through a
 * ref; choices from the file actions replace the text with id choice.
 */
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { TextInput, View } from 'react-native';
import {
  Button,
  ContextMenuProvider,
  ContextMenus,
  ContextMenuView,
  LegacyActionSheet,
  type MenuAction,
  Pressable,
  Text,
} from 'shared/uiKit';
import { useAndroidBackHandler, useBooleanState } from 'shared/uiKit/hooks';

function LegacyMenu() {
  const { t } = useTranslation();
  const [isOpen, open, close] = useBooleanState();
  const [isPlainOpen, openPlain, closePlain] = useBooleanState();
  const [log, setLog] = useState<readonly string[]>([]);
  // Returns a handler instead of logging at once, so it can be given directly to onPress in the
  // option lists. The back handler needs the entry immediately and therefore calls the result
  // itself.
  const note = (entry: string) => () => setLog((entries) => [...entries, entry]);
  useAndroidBackHandler(() => {
    note('back')();
    return true;
  });
  return (
    <View style={{ flex: 1, padding: 16, gap: 16 }}>
      <Text id="log">{log.join(' ')}</Text>
      <TextInput testID="field" placeholder={t('search')} style={{ height: 48 }} />
      <Button id="open" text={t('options')} onPress={open} />
      <Button id="open-plain" text="Without icons" onPress={openPlain} />
      <LegacyActionSheet
        open={isOpen}
        onClose={close}
        title={t('options')}
        subtitle="IMG_2043.jpg"
        options={[
          { label: t('saveMedia'), icon: 'download-01', onPress: note('saved') },
          { label: t('share'), icon: 'share-07', onPress: note('shared') },
          { label: t('del'), icon: 'trash-03', style: 'destructive', onPress: note('deleted') },
        ]}
        moreOptions={[
          { label: t('shareGeolocation'), icon: 'marker-pin-01', onPress: note('located') },
          { label: t('copyGeolocation'), icon: 'copy-06', onPress: note('copied') },
        ]}
      />
      <LegacyActionSheet
        open={isPlainOpen}
        onClose={closePlain}
        title={t('invite')}
        options={[{ label: t('share') }, { label: t('cancel') }]}
      />
    </View>
  );
}

/** Two owners of the one shared menu, and a row with a menu of its own. */
function SharedMenu() {
  const { t } = useTranslation();
  const [isLoading, setLoading] = useState(false);
  const [choice, setChoice] = useState('');
  // Rebuilt on every render, so a change of isLoading reaches the download action. Both the first
  // button's menu and the row's menu use this list.
  const file: MenuAction[] = [
    { label: t('directoryActions.rename'), icon: 'edit-02', onClick: () => setChoice('renamed') },
    { label: t('download'), icon: 'download-01', loading: isLoading, onClick: () => setChoice('downloaded') },
    { label: t('del'), icon: 'trash-03', destructive: true, onClick: () => setChoice('deleted') },
  ];
  const first = ContextMenus.useGlobal({ data: file });
  const second = ContextMenus.useGlobal({ data: [{ label: t('share'), icon: 'share-07', onClick: () => {} }] });
  // Only open is needed from the menu, so the ref is typed with that method alone. Until the view
  // is mounted it is null, hence the optional call on a long press.
  const row = useRef<{ open(): void }>(null);
  return (
    <View style={{ flex: 1, padding: 16, gap: 16 }}>
      <Text id="choice">{choice}</Text>
      <Button
        id="first"
        text="First"
        onPress={() => {
          // Clears the loading state left by an earlier press, so the menu starts with a ready
          // download action.
          setLoading(false);
          first.open();
          // Switches the action to loading 700 ms after opening, so an already open menu has to
          // take up changed data.
          setTimeout(() => setLoading(true), 700);
        }}
      />
      <Button id="second" text="Second" onPress={second.open} />
      <ContextMenuView ref={row} data={file}>
        <Pressable id="row" style={{ paddingVertical: 16 }} onLongPress={() => row.current?.open()}>
          <Text>Plan.pdf</Text>
        </Pressable>
      </ContextMenuView>
    </View>
  );
}

/**
 * SharedMenu calls useGlobal in its own body, so the provider has to stand above it and not in
 * what it returns.
 */
const ContextMenuStory = () => (
  <ContextMenuProvider>
    <SharedMenu />
  </ContextMenuProvider>
);

export const stories = { legacy: LegacyMenu, context: ContextMenuStory };
