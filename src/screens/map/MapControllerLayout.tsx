import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { Preloader, Spacing } from 'shared/uiKit';

type MapControllerLayoutProps = {
  isLoading?: boolean;
  /** Learns of every touch, and takes none. */
  touches?: Pick<ViewProps, 'onStartShouldSetResponderCapture'>;
  children: ReactNode;
};

/** A map over its whole area. What is still missing on it doesn't keep anybody from using it. */
export const MapControllerLayout = ({ isLoading = false, touches, children }: MapControllerLayoutProps) => (
  <View style={styles.area} {...touches}>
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
