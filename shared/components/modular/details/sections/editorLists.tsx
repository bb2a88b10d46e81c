/*
 * Arranges editors in a column and draws the gaps and lines that divide them. Children left out by
 * a condition, such as null or false, are dropped before the lines are placed, so no line stands
 * beside a gap.
 */
import { Children, Fragment, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ColorStyle, Spacing } from 'shared/uiKit';
import { longColumn } from 'shared/uiKit/phone/longColumn';

/** Marks the element that the scroll view around keeps at its top. */
export const ScrollViewStickyElement = ({ children }: { children?: ReactNode }) => children;

export const SectionSpacer = () => <View style={styles.spacer} />;

/**
 * Three editors get two lines, as each but the first has one above it. The footer follows without
 * a line.
 */
type SeparatedEditorsProps = { children?: ReactNode; footerComponent?: ReactNode };

/** Editors with a line between each two. */
export const SeparatedEditors = ({ children, footerComponent }: SeparatedEditorsProps) => (
  <View style={longColumn.column}>
    {Children.toArray(children).map((editor, index) => (
      <Fragment key={typeof editor === 'object' && 'key' in editor ? editor.key : index}>
        {index > 0 && <View style={styles.line} />}
        {editor}
      </Fragment>
    ))}
    {footerComponent}
  </View>
);

const styles = StyleSheet.create({
  spacer: { height: Spacing.S8, backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  line: { height: StyleSheet.hairlineWidth, backgroundColor: ColorStyle.SEPARATOR },
});
