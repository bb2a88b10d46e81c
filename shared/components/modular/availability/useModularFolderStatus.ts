import { useRef } from 'react';
import { useSelector } from 'react-redux';
import { ModularFolderSelectors, useSubscribeToModularFolders } from 'shared/core/modules/modularFolder';
import { selectSchemaExists, selectSchemaLoaded } from 'shared/core/modules/schema';
import { useTimedOut } from './useTimedOut';

/** How long a phone that has only its own copy of the room's records waits for the back end's. */
const PATIENCE = 5000;

/** How long a record may still be on its way after the conversation has told of it. */
const LONGEST_LAG = 1000;

export type ModularFolderStatus = {
  /** The record has been there since this status was first asked for. */
  fetched: boolean;
  modularFolderExists: boolean;
  schemaExists: boolean;
  /** The record is there, and its schema is gone. */
  schemaNotFound: boolean;
  /** The back end's list of the room's records lacks it, and it's not just arriving. */
  isDeleted: boolean;
  /** The phone's own copy lacks it, and nothing newer comes. */
  considerNoConnection: boolean;
};

/** Tells whether to wait for a record, to show it, or to say that it can't be had. Keeps the room's records live. */
export function useModularFolderStatus(roomId: string, schemaId: string, folderId: string): ModularFolderStatus {
  useSubscribeToModularFolders(roomId);
  const modularFolderExists = useSelector(ModularFolderSelectors.selectModularFolderExists(folderId));
  const loadStatus = useSelector(ModularFolderSelectors.selectModularFolderRoomLoadStatus(roomId));
  const schemaExists = useSelector(selectSchemaLoaded(schemaId));
  // After a start the records may come before their schemas.
  const mayHaveSchema = useSelector(selectSchemaExists(schemaId));
  const hasTimedOut = useTimedOut(PATIENCE, loadStatus !== 'network');
  const fetched = useRef(false);
  fetched.current ||= modularFolderExists;
  const hasHadTime = useTimedOut(LONGEST_LAG) || fetched.current;
  return {
    fetched: fetched.current,
    modularFolderExists,
    schemaExists,
    schemaNotFound: modularFolderExists && !mayHaveSchema,
    isDeleted: loadStatus === 'network' && !modularFolderExists && hasHadTime,
    considerNoConnection: loadStatus === 'cache' && hasTimedOut && !modularFolderExists,
  };
}

export type ModularFolderVerdict = 'doesNotExist' | 'ready' | 'loading';

export function getModularFolderVerdict(status: ModularFolderStatus): ModularFolderVerdict {
  const { fetched, modularFolderExists, schemaExists, schemaNotFound, isDeleted, considerNoConnection } = status;
  const isGone = fetched ? !modularFolderExists : isDeleted || considerNoConnection;
  if (schemaNotFound || isGone) return 'doesNotExist';
  return modularFolderExists && schemaExists ? 'ready' : 'loading';
}
