/*
 * Gives one call on directories, whose answer is awaited and dropped.
 */
import { givesNothing } from './answers';

export const aiDirectoryApi = { addDirectoryFromAiCategory: givesNothing('addDirectoryFromAiCategory') };
