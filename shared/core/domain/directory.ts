import { nullId } from '../runtime/helpers/identifiers';
import type { MiniMedia } from './miniMedia';

/** The parent of a room's top folders. */
export const ROOT_DIRECTORY_ID = nullId;

/** Folders at this depth take no others. */
export const DIRECTORY_MAX_DEPTH = 2;

/** A folder of a room's documents. */
export type Directory = {
  id: string;
  roomId: string;
  name: string;
  /** Place among its siblings. */
  index: number;
  /** `ROOT_DIRECTORY_ID` at the top. */
  parentId: string;
  /** 1 at the top. */
  depth: number;
  deepestChildDepth: number;
  files: readonly MiniMedia[];
  /** Just added here, and not known from the back end yet. */
  optimistic?: true;
};
