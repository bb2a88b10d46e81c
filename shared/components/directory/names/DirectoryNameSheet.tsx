/*
 * Draws the sheet in which a folder gets its name, both for a new folder and for one that has a
 * name already. What is typed goes to a draft as it changes, and is checked against the other
 * folders of the same parent. A name that passes is handed to onApply. The sheet doesn't close
 * itself after that: the caller does, when it sees fit.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { LONGEST_TEXTS } from 'shared/core/backend/raw/texts';
import { useBegun } from 'shared/core/modules/draft';
import { Button, Sheet, Spacing, ZInput } from 'shared/uiKit';
import { dismissNativeKeyboard } from 'shared/uiKit/hooks';
import { useValidateNewDirectoryName } from './useValidateNewDirectoryName';

/**
 * Made once, outside the components, because the parts used below and the exported sheet must come
 * from the same one.
 */
const sheet = Sheet({ native: 'bottom', web: 'popup' });

type DirectoryNameProps = {
  roomId: string;
  parentId: string;
  /** Of a folder that has one. */
  currentName?: string;
  loading?: boolean;
  validateActionLabel: string;
  onApply: (name: string) => void;
};

function DirectoryName(props: DirectoryNameProps & { onClose: () => void }) {
  const { roomId, parentId, currentName = '', loading, validateActionLabel, onApply, onClose } = props;
  const { t } = useTranslation();
  // The key holds the room, the parent and the current name, so drafts for two folders in one
  // place stay apart.
  const { begun, keep } = useBegun<{ name: string }>(`folder ${roomId} ${parentId} ${currentName}`);
  // Undefined means that nothing was typed, which differs from a field that was emptied. With
  // "Plans" as current name, undefined shows "Plans", but an emptied field stays empty.
  const [typed, setTyped] = useState(begun?.name);
  // A colleague may rename it meanwhile, which takes nothing from what is being written.
  const name = typed ?? currentName;
  // A name equal to the current one is no draft, so typing back to it clears what was kept.
  useEffect(() => keep(name === currentName ? undefined : { name }), [name, currentName, keep]);
  // Unmounting drops the draft, whether the name was applied or cancelled.
  useEffect(() => () => keep(), [keep]);
  const isValid = useValidateNewDirectoryName({ roomId, parentId, newName: name, currentName });
  // The validator accepts an unchanged name before it looks at blanks, so they are checked here
  // too. A blank name blocks the button without being reported as taken.
  const isBlank = name.trim() === '';
  const label = t('directoryActions.directoryTitle');
  const isTaken = !isBlank && !isValid;
  const canApply = !isBlank && isValid;
  // The keyboard's done key comes here without passing the button, so its disabled and loading
  // states have to be checked again.
  const apply = () => {
    if (canApply && !loading) onApply(name);
  };
  return (
    <sheet.Paper>
      <sheet.Header onClose={onClose}>{t('directoryActions.new')}</sheet.Header>
      <sheet.Content>
        <View style={styles.content}>
          <ZInput
            autoFocus
            label={label}
            accessibilityLabel={label}
            value={name}
            onChangeText={setTyped}
            maxLength={LONGEST_TEXTS.shortText}
            error={isTaken}
            helperText={isTaken ? t('directory.alreadyExists', { directoryName: name }) : undefined}
            returnKeyType="done"
            onSubmitEditing={apply}
          />
        </View>
      </sheet.Content>
      <sheet.Footer>
        <Button
          variant="SECONDARY"
          text={t('cancel')}
          style={styles.button}
          onPress={() => {
            dismissNativeKeyboard();
            onClose();
          }}
        />
        <Button
          text={validateActionLabel}
          disabled={!canApply}
          loading={loading}
          style={styles.button}
          onPress={apply}
        />
      </sheet.Footer>
    </sheet.Paper>
  );
}

/** Asks for the name of a folder. */
export const DirectoryNameSheet = sheet.create<DirectoryNameProps>(() => DirectoryName);

const styles = StyleSheet.create({ content: { paddingVertical: Spacing.S16 }, button: { flex: 1 } });
