import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActionFooter, EmptyState } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';

/** In place of the people to choose from, for somebody who has no colleagues yet. */
export function NoColleagues({ actions }: Pick<ComponentProps<typeof ActionFooter>, 'actions'>) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.page, { paddingBottom: bottom }]}>
      <View style={styles.picture}>
        <EmptyState type="members" />
      </View>
      <ActionFooter backgroundColor="WHITE" actions={actions} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 }, picture: { flex: 1, justifyContent: 'center' } });
