import type { MiniMedia } from './miniMedia';

/** A folder of a room's documents. */
export type Directory = {
  id: string;
  roomId: string;
  name: string;
  /** Place among its siblings. */
  index: number;
  /** `nullId` at the top. */
  parentId: string;
  /** 1 at the top. */
  depth: number;
  deepestChildDepth: number;
  files: readonly MiniMedia[];
};
