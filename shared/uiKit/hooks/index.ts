export { useMaxSafeAreaInsets, useSafeAreaInsets } from './insets';
export { dismissNativeKeyboard, useKeyboardHeight, useKeyboardState } from './keyboard';
export { createMeshContext, type MeshContext, useMeshContext, useMeshContextSetup } from './meshContext';
export {
  useBooleanState,
  useCombinedRefs,
  useHover,
  useInputDefaultValueBehavior,
  usePrevious,
  useRender,
  useUpdate,
  useVoidOnPress,
} from './state';
export { useAndroidBackHandler } from './useAndroidBackHandler';
export { useBooleanFromSharedValue } from './useBooleanFromSharedValue';
export { dismissOverlays, useDismissal, useIsCovered } from './useDismissal';
export { useHasBeenDrawn } from './useHasBeenDrawn';
export { useIsAttended } from './useIsAttended';
export { useNetworkReturn } from './useNetworkReturn';
export { useToday } from './useToday';
export { useCallbackRealtime, useDebounce, useEffectRealtime, useLatest } from './values';
