/*
 * Keeps the tree of a room's directories, which is stored flat: each document names its parent,
 * its place among its siblings, its depth and how deep its children lie. Adding, moving and
 * removing must leave siblings numbered from 0 without gaps and the parent's `deepestChildDepth`
 * right, and `putInOrder` restores both after a move or a removal. A new room's default
 * directories are written with the right numbers at once.
 */
import { type FieldsOf, idOf, nullId, type TypedDocument } from '../../documents/typedDocuments';
import { notFound, Refusal } from '../../http/refusal';
import { createMakers } from '../../makers';
import { requireGranted, requireRoom } from '../rights';
import type { CallContext, ReadingContext } from '../types';

export type Directory = TypedDocument<'flattenedDirectoryTree-1n'>;
type DirectoryReference = { roomId: string; directoryId: string };

/** The app offers no more, and its texts say so. */
const DEEPEST = 2;
/** Every phone in the room has them all. */
const MOST_DIRECTORIES = 500;

const directoriesOf = ({ documents }: Pick<CallContext, 'documents'>) =>
  documents.collection('flattenedDirectoryTree-1n');

const tooDeep = () => new Refusal(400, 'DirectoryTreeDepthMustNotExceedLimit');

export function findDirectory({ documents }: ReadingContext, { roomId, directoryId }: DirectoryReference) {
  const directory = documents.collection('flattenedDirectoryTree-1n').get(directoryId);
  // A directory of another room counts as missing, so rights in one room never reach into another.
  return directory?.fields.roomId === roomId ? directory : undefined;
}

export function requireDirectory(context: ReadingContext, reference: DirectoryReference): Directory {
  const directory = findDirectory(context, reference);
  if (!directory) throw notFound('Directory');
  return directory;
}

/** Who may change what others have put in order. */
export function requireTidier(context: ReadingContext, roomId: string): void {
  requireGranted(context, requireRoom(context, roomId).poolId, 'Room.correct');
}

/** In their order. */
export const findChildren = ({ documents }: ReadingContext, roomId: string, parentDirectoryId: string): Directory[] =>
  documents
    .collection('flattenedDirectoryTree-1n')
    .find({ equal: { roomId, parentDirectoryId } })
    .sort((one, other) => one.fields.index - other.fields.index);

/** Gives those that lie in one place their numbers, and tells the one above them how deep it reaches now. */
function putInOrder(context: CallContext, parentId: string, children: readonly Directory[]): void {
  // Expects all children of the place, in the order they are to have. Only those whose number
  // changes are written.
  const directories = directoriesOf(context);
  for (const [index, child] of children.entries()) {
    if (child.fields.index !== index) directories.update(idOf(child), { index });
  }
  // At the top there is no directory above, and so no depth to keep.
  const parent = directories.get(parentId)?.fields;
  // A parent at depth 1 gets 2 while it has children, and 0 once the last one has left.
  const deepestChildDepth = parent && children.length > 0 ? parent.depth + 1 : 0;
  if (parent && parent.deepestChildDepth !== deepestChildDepth) directories.update(parentId, { deepestChildDepth });
}

/** Does nothing where there is one of this name. */
export function addDirectory(context: CallContext, roomId: string, parentId: string, name: string): void {
  const parent = parentId === nullId ? undefined : requireDirectory(context, { roomId, directoryId: parentId });
  // A parent at depth 1 may take children, one at depth 2 may not.
  if (parent && parent.fields.depth >= DEEPEST) throw tooDeep();
  const all = directoriesOf(context).find({ equal: { roomId } });
  // Comes before the limit, so that asking again also succeeds in a room that is full.
  if (all.some(({ fields }) => fields.parentDirectoryId === parentId && fields.name === name)) return;
  if (all.length >= MOST_DIRECTORIES) throw new Refusal(400, 'TooManyDirectories');
  const make = createMakers(context.documents);
  make.makeDirectory({ id: context.createId(), roomId, name, parentDirectoryId: parentId });
}

/** With all below it. The messages whose files lay there stay. */
export function removeDirectory(context: CallContext, reference: DirectoryReference): void {
  const directory = findDirectory(context, reference);
  // Whoever removes what is gone already has what they want.
  if (!directory) return;
  const { roomId, directoryId } = reference;
  // One level is enough: with a depth of at most 2, children have none of their own.
  for (const child of findChildren(context, roomId, directoryId)) directoriesOf(context).delete(idOf(child));
  directoriesOf(context).delete(directoryId);
  const { parentDirectoryId } = directory.fields;
  // Read again after the deletion. If the second of three goes, the third moves from index 2 to 1.
  putInOrder(context, parentDirectoryId, findChildren(context, roomId, parentDirectoryId));
}

export function renameDirectory(context: CallContext, reference: DirectoryReference, name: string): void {
  requireDirectory(context, reference);
  directoriesOf(context).update(reference.directoryId, { name });
}

/** Behind this sibling, or before all of them. */
export function moveDirectory(
  context: CallContext,
  reference: DirectoryReference,
  newParentId: string,
  afterSiblingId: string | undefined,
): void {
  const { roomId, directoryId } = reference;
  // Read before the update, which overwrites it. The old place has to be put in order at the end.
  const { parentDirectoryId: oldParentId } = requireDirectory(context, reference).fields;
  if (newParentId !== nullId) {
    const parent = requireDirectory(context, { roomId, directoryId: newParentId });
    // A directory with children can only lie at the top, as anywhere else they would come to lie
    // at level three.
    const hasChildren = findChildren(context, roomId, directoryId).length > 0;
    if (newParentId === directoryId || hasChildren || parent.fields.depth >= DEEPEST) throw tooDeep();
  }
  // The moved one is taken out first, or it would be counted twice when it stays in the same
  // place.
  const siblings = findChildren(context, roomId, newParentId).filter((sibling) => idOf(sibling) !== directoryId);
  // Gives -1 if no sibling is named, and the insertion below then happens at 0, before all others.
  // A sibling that is named but not found also gives -1, so the next line has to refuse it.
  const previous = siblings.findIndex((sibling) => idOf(sibling) === afterSiblingId);
  if (afterSiblingId !== undefined && previous < 0) throw notFound('Directory');
  // A parent that passed the check above lies at depth 1, so its children lie at 2.
  const depth = newParentId === nullId ? 1 : DEEPEST;
  const moved = directoriesOf(context).update(directoryId, { parentDirectoryId: newParentId, depth });
  // To move A behind B in A, B, C: the siblings are B, C, B is at 0, and A is inserted at 1, which
  // gives B, A, C.
  putInOrder(context, newParentId, siblings.toSpliced(previous + 1, 0, moved));
  // Closes the gap in the old place and corrects its parent's depth. Within one place the line
  // above has done it all.
  if (oldParentId !== newParentId) putInOrder(context, oldParentId, findChildren(context, roomId, oldParentId));
}

type DefaultTree = NonNullable<FieldsOf<`pools/${string}/poolPrivate`>['defaultDirectoryTree']>;

const defaultTreeOf = ({ documents }: ReadingContext, poolId: string): DefaultTree =>
  documents.collection(`pools/${poolId}/poolPrivate`).get('admin')?.fields.defaultDirectoryTree ?? [];

/**
 * Counts each directory and all below it: Plans with Floors in it, and Photos beside it, make 3.
 */
export const countDirectories = (tree: DefaultTree): number =>
  tree.reduce((count, { directories = [] }) => count + 1 + countDirectories(directories), 0);

export const countDefaultDirectories = (context: ReadingContext, poolId: string): number =>
  countDirectories(defaultTreeOf(context, poolId));

/** What the pool's administrators want every room to begin with. */
export function addDefaultDirectories(context: CallContext, poolId: string, roomId: string): void {
  // The room is new: they needn't be put among others, which takes far longer.
  const add = (tree: DefaultTree, parentDirectoryId: string, depth: number): void => {
    // Walks the tree from the top and writes each directory before those below it, since they need
    // its id as their parent. Positions in the lists become the indexes, so nothing has to be
    // numbered afterwards.
    for (const [index, { name, directories = [] }] of tree.entries()) {
      const id = context.createId();
      const deepestChildDepth = directories.length > 0 ? depth + 1 : 0;
      const place = { roomId, parentDirectoryId, index, depth, deepestChildDepth };
      directoriesOf(context).set(id, { ...place, name, files: [] });
      add(directories, id, depth + 1);
    }
  };
  add(defaultTreeOf(context, poolId), nullId, 1);
}
