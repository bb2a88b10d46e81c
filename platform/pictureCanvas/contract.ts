import type { ReactNode } from 'react';

/** A call of a 2D canvas with its arguments, or one of its properties with its new value. */
export type DrawCommand = readonly [name: string, ...values: unknown[]];

/** Where the file of a typeface lies, by the family that commands name it by. */
export type FontFiles = Readonly<Record<string, string>>;

type Sheet = {
  /** In pixels. */
  width: number;
  height: number;
};

type Photo = {
  /**
   * The path of a picture of this device. It's drawn on as it's shown: upright, in its own size. The new picture keeps
   * what the camera noted about it.
   */
  photo: string;
};

/** On a white sheet or on a photo. */
export type Drawing = (Sheet | Photo) & {
  commands: readonly DrawCommand[];
  fonts?: FontFiles;
  /** Of the JPEG, up to 100. Without it the encoder chooses. */
  quality?: number;
};

export type PictureCanvas = {
  /** One picture at a time. */
  drawJpeg(drawing: Drawing): Promise<Uint8Array>;
  /** To be put on the screen, where it takes no room: without it a phone has nothing to draw with. */
  element: ReactNode;
};

export type UsePictureCanvas = () => PictureCanvas;
