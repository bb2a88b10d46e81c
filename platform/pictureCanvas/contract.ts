import type { ReactNode } from 'react';

/** A call of a 2D canvas with its arguments, or one of its properties with its new value. */
export type DrawCommand = readonly [name: string, ...values: unknown[]];

export type Drawing = {
  /** In pixels. */
  width: number;
  height: number;
  commands: readonly DrawCommand[];
  /** Of the JPEG, up to 100. */
  quality: number;
};

export type PictureCanvas = {
  /** Draws on white. One picture at a time. */
  drawJpeg(drawing: Drawing): Promise<Uint8Array>;
  /** To be put on the screen, where it takes no room: without it a phone has nothing to draw with. */
  element: ReactNode;
};

export type UsePictureCanvas = () => PictureCanvas;
