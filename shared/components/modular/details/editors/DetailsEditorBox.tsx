/*
 * Frames the editor of one column: the label, shortened to the limit for columns, then the
 * description, then whatever editor is passed as children. It holds no state, and an empty
 * description takes no room, as its component draws nothing then.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { MODULAR_LABEL_LIMIT } from 'shared/core/domain/constants';
import type { SchemaElementDescription } from 'shared/core/domain/schema';
import { textEllipsis } from 'shared/core/runtime/helpers';
import { ColorStyle, IconAsText, Spacing, Text } from 'shared/uiKit';
import { DetailsEditorDescription } from '../description';

type DetailsEditorBoxProps = {
  label: string;
  /**
   * Goes into the test id only, so that a column can be found even if labels repeat.
   */
  columnKey: string;
  /**
   * Adds the padlock before the label and nothing else. The editor inside has to be disabled by
   * whoever passes it.
   */
  isLocked: boolean;
  description?: SchemaElementDescription;
  children: ReactNode;
};

/** A column's name and description above its editor. */
export const DetailsEditorBox = ({ label, columnKey, isLocked, description, children }: DetailsEditorBoxProps) => (
  <View testID={`editorKey-${columnKey}`} {...{ dataSet: { label: `editorLabel-${label}` } }} style={styles.box}>
    <Text weight="bold">
      {isLocked && <IconAsText iconName="locked-fill" color="YELLOW_EARTH" style={styles.lock} />}
      {textEllipsis(label, MODULAR_LABEL_LIMIT.COLUMN_LABEL)}
    </Text>
    <DetailsEditorDescription description={description} />
    {children}
  </View>
);

const styles = StyleSheet.create({
  box: { gap: Spacing.S8, padding: Spacing.S16, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  lock: { letterSpacing: 4 },
});
