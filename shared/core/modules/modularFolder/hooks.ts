import { useCallback, useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import type { ModularRecordProperty } from '../../domain/record/types';
import { selectSchemaColumnsOfType } from '../schema/selectors';
import { ModularFolderActions } from './actions';
import { OfflineModularFolderActions } from './offlineBundle';

/** What the information screen of a record is called. */
export function useModularFolderTitle(schemaName: string | undefined): string {
  const { t } = useTranslation();
  return schemaName ? t('modularFolderInformations', { schemaName }) : '';
}

/** Keeps the records of the room live while the component is there. */
export function useSubscribeToModularFolders(roomId: string): void {
  const dispatch = useDispatch();
  useEffect(() => {
    dispatch(ModularFolderActions.subscribeForRoom({ roomId }));
    return () => void dispatch(ModularFolderActions.unsubscribeForRoom({ roomId }));
  }, [dispatch, roomId]);
}

/** Whoever reads of a record may open it only in the basement. By then the phone has to have it. */
export function useModularFoldersAtHand(roomId: string, ids: readonly string[]): void {
  const dispatch = useDispatch();
  const key = ids.join();
  useEffect(() => {
    if (key === '') return;
    const records = { roomId, ids: key.split(',') };
    dispatch(ModularFolderActions.keepAtHand(records));
    return () => void dispatch(ModularFolderActions.stopKeepingAtHand(records));
  }, [dispatch, roomId, key]);
}

type Change = readonly [columnKey: string, property: ModularRecordProperty];

/** Writes values into a record, with or without network. */
export function useModularFolderUpdate(id: string | undefined) {
  const dispatch = useDispatch();
  return useCallback(
    (properties: readonly Change[]) => {
      if (id) dispatch(OfflineModularFolderActions.edit({ editions: [{ id, properties }] }));
    },
    [dispatch, id],
  );
}

/** The kinds of messages that can be dragged onto something. */
export const DraggableMessageType = {
  MessageDocument: 'message-document',
  MessageImage: 'message-image',
  MessageVideo: 'message-video',
  MessageText: 'message-text',
  MessageGeolocation: 'message-geolocation',
} as const;
export type DraggableMessageType = (typeof DraggableMessageType)[keyof typeof DraggableMessageType];

const { MessageDocument, MessageImage, MessageVideo } = DraggableMessageType;

/** What the records of a schema take when it's dropped on them. */
export function useModularFolderDropAcceptType(schemaId: string | undefined): DraggableMessageType[] {
  const columns = useSelector(selectSchemaColumnsOfType(schemaId, 'attachment'));
  const hasMode = (mode: string) => columns.some((column) => column.mode === mode);
  if (hasMode('list')) return [MessageImage, MessageVideo, MessageDocument];
  return hasMode('gallery') ? [MessageImage, MessageVideo] : [];
}
