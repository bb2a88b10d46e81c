import { type CameraDevice, type CameraFormat, cameraDevices } from 'platform/camera';
import { type ComponentType, useEffect, useMemo } from 'react';
import { ALLOWED_CAMERA_POSITIONS_SET, type CameraPosition } from 'shared/core/modules/memory';
import { useRender } from 'shared/uiKit/hooks';
import { chooseFormat } from './aspectRatios';
import { getClampedZoomBoundaries } from './selection';
import type { ZoomBoundaries } from './types';

const isOfPhone = (position: string): position is CameraPosition =>
  (ALLOWED_CAMERA_POSITIONS_SET as ReadonlySet<string>).has(position);

export const getCameraDevice = (position: CameraPosition): CameraDevice | undefined => cameraDevices.choose(position);

/** In the order of the phone. */
export const getAvailableCameraPositionsForDevice = (): readonly CameraPosition[] => [
  ...new Set(
    cameraDevices
      .list()
      .map(({ position }) => position)
      .filter(isOfPhone),
  ),
];

export const getCameraZoomBoundariesFromDevice = (device: CameraDevice): ZoomBoundaries =>
  getClampedZoomBoundaries(device);

/** Draws the component again when a camera is plugged in, or more is known of one. */
export function useFollowCameraDevices(): void {
  const render = useRender();
  useEffect(() => cameraDevices.subscribe(render), [render]);
}

export function useCameraDevice(position: CameraPosition): CameraDevice | undefined {
  useFollowCameraDevices();
  return getCameraDevice(position);
}

/** Gives the component the camera on the side that it's asked for, and draws the fallback while there is none. */
export const withCameraDevice = <Props extends object>(
  Component: ComponentType<Props & { device: CameraDevice }>,
  Fallback: ComponentType,
): ComponentType<Props & { cameraPosition: CameraPosition }> =>
  function WithCameraDevice({ cameraPosition, ...props }) {
    const device = useCameraDevice(cameraPosition);
    return device ? <Component {...(props as unknown as Props)} device={device} /> : <Fallback />;
  };

export const useCameraFormat = (device: CameraDevice, aspectRatio: number): CameraFormat | undefined =>
  useMemo(() => chooseFormat(device, aspectRatio), [device, aspectRatio]);
