/*
 * Draws the editor's top bar: close on the left; delete, undo and save on the right. A header
 * found in the layout context takes the place of all these buttons. What is selected and what can
 * be undone is read from the engine at each render, while closing and saving are left to the
 * owner.
 */
import { useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { Spacing } from 'shared/uiKit';
import type { Engine } from '../engine';
import { EditorButton } from './buttons';
import { LayoutContext } from './layoutContext';

export const HEADER_SIZE = 54;

type HeaderProps = { engine: Engine; onQuit: () => void; onValidate: () => void };

export function Header({ engine, onQuit, onValidate }: HeaderProps) {
  const { header } = useContext(LayoutContext);
  // Compared with undefined further down, so that an id of 0 would still show the delete button.
  const { selectedId } = engine;
  // Removes all events of the element, then clears the selection, which would otherwise still hold
  // the id of something deleted.
  const deleteSelected = (id: number) => {
    engine.deleteAllEventsForId(id);
    engine.select(undefined);
  };
  return (
    <View style={styles.header}>
      {header ?? (
        <>
          <View style={styles.left}>
            <EditorButton transparent label="close photo editor" icon="x-close" onPress={onQuit} />
          </View>
          <View style={styles.right}>
            {selectedId !== undefined && (
              <EditorButton
                transparent
                label="delete selected element"
                icon="trash-01"
                onPress={() => deleteSelected(selectedId)}
              />
            )}
            <EditorButton
              transparent
              label="undo"
              icon="flip-backward"
              disabled={!engine.canUndo()}
              onPress={engine.undo}
            />
            <EditorButton transparent label="save edited photo" icon="check" onPress={onValidate} />
          </View>
        </>
      )}
    </View>
  );
}

/**
 * Both sides grow alike and push their buttons to the outer edges. The const assertion keeps "row"
 * a literal, as the style types demand.
 */
const side = { flexGrow: 1, flexDirection: 'row' } as const;

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', height: HEADER_SIZE, paddingHorizontal: Spacing.S8 },
  left: { ...side, justifyContent: 'flex-start' },
  right: { ...side, justifyContent: 'flex-end' },
});
