/**
 * Where up is, along the axes of the screen: x to its right, y to its top, z out of it. A phone that lies on its back says
 * z, one that stands upright says y. The length means nothing.
 */
export type Gravity = { readonly x: number; readonly y: number; readonly z: number };

export interface Motion {
  /**
   * Tells ten times a second how the phone is held, until the function that it returns is called. A computer that feels
   * no gravity tells nothing.
   */
  watchGravity(onReading: (gravity: Gravity) => void): () => void;
}
