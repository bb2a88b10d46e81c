/*
 * Sets the order of the tour, which ConversationOnboardingContent walks through by index; its
 * stepper and its end follow from the length.
 */
import type { ComponentType } from 'react';
import type { PointedElement } from '../pointer';
import { DirectoriesStep, GeolocationStep, SchemaLibraryStep } from './explanations';
import { FolderStep, PhotoStep, SchemaStep } from './pointers';

/** Each first points at something, then explains it. */
type Stage = {
  /**
   * The target must be a name under which an element registers its position, and unique here, as
   * it's also the page's React key.
   */
  pointer: PointedElement;
  Pointer: ComponentType;
  Explanation: ComponentType<{ onNext: () => void }>;
};

export const stages: readonly Stage[] = [
  { pointer: { target: 'Camera', placement: 'top-left' }, Pointer: PhotoStep, Explanation: GeolocationStep },
  { pointer: { target: 'NewRecord', placement: 'top-left' }, Pointer: SchemaStep, Explanation: SchemaLibraryStep },
  { pointer: { target: 'FolderTab', placement: 'bottom-left' }, Pointer: FolderStep, Explanation: DirectoriesStep },
];
