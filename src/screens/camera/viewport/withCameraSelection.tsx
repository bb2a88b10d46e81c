/*
 * Builds wrappers that hand a component one field of the camera's state. Each reads its field's
 * signal, so a change draws the wrapper again, and other fields leave it alone.
 */
import type { ReadonlySignal } from '@preact/signals-core';
import type { ComponentType } from 'react';
import type { AspectRatioLabel, CameraPosition, FlashMode } from 'shared/core/modules/memory';
import { CameraSignalContext, type CameraState, useSafeContext, useSignalValue } from '../state';

/** Gives the component a part of the camera's state as a property, and draws the fallback while there is none. */
const withSelected =
  <Selected extends object>(property: keyof Selected, field: keyof CameraState) =>
  <Props extends Selected>(
    Component: ComponentType<Props>,
    Fallback: ComponentType,
  ): ComponentType<Omit<Props, keyof Selected>> =>
    function WithSelected(props) {
      // The casts hide from the compiler whether the field fits the property: the pairs below must
      // be matched by hand.
      const value = useSignalValue<unknown>(useSafeContext(CameraSignalContext)[field] as ReadonlySignal<unknown>);
      return value ? <Component {...({ [property]: value, ...props } as unknown as Props)} /> : <Fallback />;
    };

export const withCameraPosition = withSelected<{ cameraPosition: CameraPosition }>(
  'cameraPosition',
  'selectedCameraPosition',
);
export const withAspectRatioLabel = withSelected<{ aspectRatioLabel: AspectRatioLabel }>(
  'aspectRatioLabel',
  'selectedAspectRatioLabel',
);
/**
 * Unlike the two above, this field starts with a preferred mode instead of undefined.
 */
export const withFlashMode = withSelected<{ flashMode: FlashMode }>('flashMode', 'selectedFlashMode');
