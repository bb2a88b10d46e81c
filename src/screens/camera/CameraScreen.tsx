/*
 * Describes the camera's route without loading the camera itself. Its code comes by a lazy import
 * on the first visit, and meanwhile a black view offers the way back.
 */
import { lazy, Suspense } from 'react';
import { StyleSheet, View } from 'react-native';
import { generateContextId } from 'shared/core/runtime/helpers';
import { untilLoaded } from 'shared/core/runtime/untilLoaded';
import { Color } from 'shared/uiKit';
import { keepCovered, type ScreenRecord } from 'src/navigation';
import { BackHeader } from './BackHeader';
import type { CameraParams } from './state';

/**
 * Stands outside the component, since a `lazy` made during a render would be a new type each time
 * and start over.
 */
const Camera = lazy(() => untilLoaded(() => import('./Camera')));

const CameraRoute = () => (
  <Suspense
    fallback={
      <View style={styles.screen}>
        <BackHeader />
      </View>
    }
  >
    <Camera />
  </Suspense>
);

const animations = { default: 'slide_from_bottom', disabled: 'none', fromPreview: 'slide_from_left' } as const;

export const CameraScreen: ScreenRecord = {
  Component: CameraRoute,
  // Built from the context alone: a different `transition` doesn't make it another camera. The
  // parameters must be there, as `context` is read without a check.
  getId: ({ params }) => generateContextId((params as CameraParams).context),
  // Follows the parameters of the open screen: it may leave by another way than it came.
  NavigationOptions({ route }) {
    const { transition = 'default' } = route.params as CameraParams;
    return {
      ...keepCovered,
      headerShown: false,
      gestureEnabled: false,
      gestureDirection: transition === 'fromPreview' ? 'horizontal-inverted' : 'horizontal',
      animation: animations[transition],
    };
  },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Color.BLACK } });
