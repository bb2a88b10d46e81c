export { type CameraParams, CameraParamsSignalContext, withCameraParamsSignalContext } from './cameraParams';
export { buildCameraState, CameraSignalContext, type CameraState } from './cameraState';
export { CameraImplementationContext, PermissionSignalContext } from './contexts';
export {
  buildSignalRecord,
  createSignalContext,
  type SignalContext,
  type SignalRecord,
  useSafeContext,
  useSignalState,
  withSignalContext,
} from './signalContext';
export { useSignal, useSignalBatchCallback, useSignalComputed, useSignalEffect, useSignalValue } from './signals';
