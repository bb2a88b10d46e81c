/*
 * Supplies the pieces of which a menu of actions is built: the paper with its header, the rows, a
 * group that unfolds and a separator. The content and the rows read onClose from
 * ActionSheetContext, so they belong under a host that fills it. A pressed row closes the sheet
 * and then runs its action, unless it is told to leave the sheet open.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useMeshContext } from '../hooks';
import { Icon, type IconProps } from '../icons';
import { useFontScale } from '../phone/textScale';
import { Preloader } from '../preloader';
import { dimmedWhilePressed, Pressable } from '../pressable';
import { Text } from '../text';
import { ColorStyle, PixelSize, Spacing } from '../theme';
import { ActionSheetContext, ActionSheetDefinition } from './definition';

type ActionSheetContentProps = { children?: ReactNode; title?: string; noPadding?: boolean };

/**
 * The header depends on the title being defined, not on its text: an empty string still gives one.
 * With noPadding the space above the rows goes too.
 */
export function ActionSheetContent({ children, title, noPadding = false }: ActionSheetContentProps) {
  const { Paper, Header, Content } = ActionSheetDefinition;
  const onClose = useMeshContext(ActionSheetContext, (sheet) => sheet.onClose);
  return (
    <Paper withHandle noPadding={noPadding}>
      {title !== undefined && <Header onClose={onClose}>{title}</Header>}
      <Content noPadding>
        <View style={!noPadding && styles.rows}>{children}</View>
      </Content>
    </Paper>
  );
}

export type ActionSheetItemProps = {
  label: string;
  onClick: () => void;
  icon?: IconProps['name'];
  destructive?: boolean;
  loading?: boolean;
  /** The sheet stays open when the row is pressed. */
  preventAutoClose?: boolean;
};

/**
 * Loading wins: a destructive row that is loading gets the low-emphasis colour, and its warning
 * colour returns when loading ends.
 */
function getRowColor({ loading, destructive }: Pick<ActionSheetItemProps, 'loading' | 'destructive'>) {
  if (loading) return 'FONT_LOW_EMPHASIS';
  return destructive ? 'ACTION_DESCTRUCTIVE' : 'FONT_HIGH_EMPHASIS';
}

export function ActionSheetItem(props: ActionSheetItemProps) {
  const { label, onClick, icon, destructive = false, loading = false, preventAutoClose = false } = props;
  const onClose = useMeshContext(ActionSheetContext, (sheet) => sheet.onClose);
  const color = getRowColor({ loading, destructive });
  const onPress = () => {
    // First, so that an action may open another sheet while this one leaves.
    if (!preventAutoClose) onClose();
    // Runs in the same press, without waiting for the sheet to have gone.
    onClick();
  };
  // While loading, the row is disabled, so its action can't be started twice. The box for the
  // spinner keeps its width of 20 when it is empty, so the label doesn't wrap anew when loading
  // begins.
  return (
    <Pressable
      style={dimmedWhilePressed(styles.row, 0.5)}
      accessibilityLabel={label}
      aria-busy={loading}
      disabled={loading}
      onPress={onPress}
    >
      {icon && <Icon name={icon} size="MEDIUM" color={color} />}
      <Text size="TITLE" color={color} numberOfLines={useFontScale() > 1 ? 2 : 1} style={styles.label}>
        {label}
      </Text>
      <View style={styles.loader}>{loading && <Preloader absoluteFill transparent size="small" color={color} />}</View>
    </Pressable>
  );
}

/** Rows behind one that unfolds them. */
export function ActionSheetGroup({ label, children }: { label: string; children?: ReactNode }) {
  // Nothing sets this back: the group stays unfolded until it is unmounted.
  const [isUnfolded, setUnfolded] = useState(false);
  // The rows take the place of the one that unfolded them, and aren't mounted before that.
  if (isUnfolded) return children;
  // Without preventAutoClose the press would close the sheet instead of showing the rows.
  return (
    <ActionSheetItem icon="chevron-down-double" label={label} preventAutoClose onClick={() => setUnfolded(true)} />
  );
}

export const ActionSheetSeparator = ({ label }: { label: string }) => (
  <View style={styles.separator}>
    <View style={styles.line} />
    <Text size="MEDIUM" color="FONT_LOW_EMPHASIS">
      {label}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  rows: { paddingTop: Spacing.S16 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S8,
    paddingVertical: Spacing.S16,
    paddingLeft: Spacing.S16,
    paddingRight: 20,
    minHeight: PixelSize.S40,
  },
  label: { flex: 1 },
  loader: { width: 20, alignSelf: 'stretch' },
  separator: { marginHorizontal: Spacing.S16, marginVertical: Spacing.S4 },
  line: { height: 1, backgroundColor: ColorStyle.SEPARATOR, marginBottom: Spacing.S12 },
});
