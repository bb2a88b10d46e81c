import { useSelector } from 'react-redux';
import { DirectorySelectors } from 'shared/core/modules/directory';

type NewDirectoryName = { roomId: string; parentId: string; newName: string; currentName?: string };

/**
 * Whether a folder can have the name. Two folders in one place can't have the same, and a name leaves without the blanks
 * around it.
 */
export function useValidateNewDirectoryName({ roomId, parentId, newName, currentName }: NewDirectoryName): boolean {
  const siblings = useSelector(DirectorySelectors.selectChildDirectories(roomId, parentId));
  if (newName === currentName) return true;
  const stored = newName.trim();
  const isTaken = siblings.some(({ name, optimistic }) => name === stored && name !== currentName && !optimistic);
  return stored !== '' && !isTaken;
}
