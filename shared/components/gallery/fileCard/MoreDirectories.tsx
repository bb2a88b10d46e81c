/*
 * Shows the first folder of a message as a pill and, when there are more, a second pill that opens
 * a sheet with the names of the others. Which folder is first depends on the selector's order.
 */
import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { Pill } from 'shared/components/pills';
import { DirectorySelectors } from 'shared/core/modules/directory';
import { ActionSheetContent, ActionSheetHost, ActionSheetItem } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';

/** The folder that holds a file, and how many do when there are others. */
export function MoreDirectories({ messageId }: { messageId: string }) {
  const directories = useSelector(DirectorySelectors.selectDirectoriesOfMessage(messageId));
  const [isOpen, open, close] = useBooleanState();
  // With folders A, B and C, A gets the pill while B and C go to the sheet. Without folders, first
  // is undefined and nothing is drawn.
  const [first, ...others] = directories;
  if (!first) return null;
  return (
    <>
      <Pill size="small" icon="folder" content={first.name} />
      {others.length > 0 && (
        <>
          <Pill size="small" icon="folder" content={`+${directories.length}`} style={styles.whole} onPress={open} />
          <ActionSheetHost open={isOpen} onClose={close}>
            <ActionSheetContent>
              {others.map(({ id, name }) => (
                <ActionSheetItem key={id} icon="folder" label={name} onClick={() => {}} />
              ))}
            </ActionSheetContent>
          </ActionSheetHost>
        </>
      )}
    </>
  );
}

/**
 * Keeps the second pill at full width beside a long folder name.
 */
const styles = StyleSheet.create({ whole: { flexShrink: 0 } });
