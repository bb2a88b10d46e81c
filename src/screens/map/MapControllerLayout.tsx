import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Preloader, Spacing } from 'shared/uiKit';

/** A map over its whole area. What is still missing on it doesn't keep anybody from using it. */
export const MapControllerLayout = ({ isLoading = false, children }: { isLoading?: boolean; children: ReactNode }) => (
  <View style={styles.area}>
    {children}
    {isLoading && (
      <View style={styles.loader}>
        <Preloader transparent size="small" />
      </View>
    )}
  </View>
);

const styles = StyleSheet.create({
  area: { flex: 1 },
  loader: { position: 'absolute', top: Spacing.S16, alignSelf: 'center', pointerEvents: 'none' },
});
