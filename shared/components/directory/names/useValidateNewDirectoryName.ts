import { useSelector } from 'react-redux';
import { DirectorySelectors } from 'shared/core/modules/directory';

type NewDirectoryName = { roomId: string; parentId: string; newName: string; currentName?: string };

/** Whether a folder can have the name. Blanks are none, and two folders in one place can't have the same. */
export function useValidateNewDirectoryName({ roomId, parentId, newName, currentName }: NewDirectoryName): boolean {
  const siblings = useSelector(DirectorySelectors.selectChildDirectories(roomId, parentId));
  if (newName === currentName) return true;
  return newName.trim() !== '' && !siblings.some(({ name, optimistic }) => name === newName && !optimistic);
}
