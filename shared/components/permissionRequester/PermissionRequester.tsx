/*
 * Stacks the explanation of one permission over its buttons and passes the callbacks on to the
 * footer as they come. The bottom inset is a view of its own after the growing column, so the
 * buttons end above it.
 */
import { StyleSheet, View } from 'react-native';
import { Spacing } from 'shared/uiKit';
import { useMaxSafeAreaInsets } from 'shared/uiKit/hooks';
import { PermissionRequesterContent } from './PermissionRequesterContent';
import { PermissionRequesterFooter, type PermissionRequesterFooterProps } from './PermissionRequesterFooter';

/** Explains a permission and offers what can be done about it, above the phone's bottom edge. */
export function PermissionRequester({ type, ...actions }: PermissionRequesterFooterProps) {
  const { bottom } = useMaxSafeAreaInsets({ bottom: Spacing.S8 });
  return (
    <>
      <View style={styles.column}>
        <PermissionRequesterContent type={type} />
        <PermissionRequesterFooter type={type} {...actions} />
      </View>
      <View style={{ height: bottom }} />
    </>
  );
}

const styles = StyleSheet.create({ column: { flexGrow: 1, gap: Spacing.S16 } });
