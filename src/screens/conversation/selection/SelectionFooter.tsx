/*
 * Draws the button under a conversation that carries its selected messages on to the next step.
 * The selection is read from the store for one source, 'conversation', and the press is left to
 * useSubmitSelection, which reads the same type.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { selectors } from 'shared/core/modules/message';
import { ActionFooter, ColorStyle } from 'shared/uiKit';
import { useSubmitSelection } from './useSubmitSelection';

type SelectionFooterProps = { roomId: string; selectionCount: number };

/** Goes on with the messages that are chosen. */
export function SelectionFooter({ roomId, selectionCount }: SelectionFooterProps) {
  const { t } = useTranslation();
  const source = useSelector(selectors.selectMessageSelectionSource(roomId));
  const type = useSelector(selectors.selectMessageSelectionType(roomId, 'conversation'));
  const submit = useSubmitSelection(roomId, 'conversation');
  // Stays below the hooks, because React needs the same hooks to run in each render.
  if (source !== 'conversation') return null;
  // Whatever isn't 'attach' gets the text for forwarding.
  const text = t(type === 'attach' ? 'attachTo' : 'forwardMessage');
  return (
    <View style={styles.footer}>
      <ActionFooter actions={[{ text, accessibilityLabel: text, disabled: selectionCount === 0, onPress: submit }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: ColorStyle.SEPARATOR },
});
