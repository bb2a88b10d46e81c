/*
 * Shows the actions for a selection and hides them once one has been chosen. The hook holds the
 * condition by itself, so that other components can ask for it without drawing the footer.
 */
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { type SelectionSource, selectors } from 'shared/core/modules/message';
import {
  ActionSheetOptionGroup,
  type ActionSheetOptionRecord,
  Collapsible,
  ColorStyle,
  styleObject,
} from 'shared/uiKit';

type SelectionOf = { roomId: string; selectionSource: SelectionSource };

/** Whether something is selected there, and nobody has said yet what for. */
export function useSelectionFooterFunctions({ roomId, selectionSource }: SelectionOf): boolean {
  const count = useSelector(selectors.selectMessageSelectionCount(roomId, selectionSource));
  const type = useSelector(selectors.selectMessageSelectionType(roomId, selectionSource));
  // Selecting leaves the type at 'notDefined', while forwarding or attaching sets another one.
  // With three photos selected and the type 'forward' this is false: the footer folds away though
  // the selection is still there.
  return count > 0 && type === 'notDefined';
}

type SelectionFooterProps = SelectionOf & {
  options: readonly ActionSheetOptionRecord[];
  moreOptions: readonly ActionSheetOptionRecord[];
};

/** Comes from below the gallery with the first thing that is selected. */
export const SelectionFooter = ({ options, moreOptions, ...selection }: SelectionFooterProps) => (
  <Collapsible open={useSelectionFooterFunctions(selection)}>
    <View style={styles.footer}>
      <ActionSheetOptionGroup options={options} moreOptions={moreOptions} onClose={() => {}} />
    </View>
  </Collapsible>
);

const styles = StyleSheet.create({
  footer: { ...styleObject.borderTop, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
});
