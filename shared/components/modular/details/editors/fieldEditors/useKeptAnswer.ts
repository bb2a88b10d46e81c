import { useCallback, useEffect, useRef } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { type Answer, type DraftSlice, DraftStateActions, selectKeptAnswer } from 'shared/core/modules/draft';
import {
  ModularFolderOfflineFeature,
  ModularFolderSelectors,
  type ModularFolderSlice,
} from 'shared/core/modules/modularFolder';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { offlineReduxBundle } from 'shared/core/offline/offlineReduxBundle';
import { withoutHurry } from 'shared/core/runtime/batching';
import { useLatest } from 'shared/uiKit/hooks';

type TypedAnswer = {
  recordId: string;
  columnKey: string;
  /** What the record holds. */
  stored: string;
  /** What the field says. */
  text: string;
  isWritable: boolean;
  write: (text: string) => void;
  /** Shows again what the record holds. */
  giveWay: () => void;
};

/**
 * The app may end with the cursor still in the field, as when a browser closes the page or the battery is empty. The next
 * start hands over what was typed. Whoever opens the record before that, say without network, goes on with it, unless
 * somebody has written there since.
 */
export function useKeptAnswer({ recordId, columnKey, stored, text, isWritable, write, giveWay }: TypedAnswer): void {
  // The next start doesn't know the id that this device has given to a new record.
  const lastingId = useSelector(offlineReduxBundle.selectCorrespondingId(recordId));
  const id = `${lastingId} ${columnKey}`;
  const dispatch = useDispatch();
  const store = useStore<Partial<DraftSlice> & ModularFolderSlice>();
  const userId = useSelector(selectCurrentUserId);
  const latest = useLatest({ write, giveWay });
  const hasTyped = useRef(false);
  /** What the record held before somebody typed. What colleagues write meanwhile is newer. */
  const base = useRef(stored);
  /** What came back into the field, while nobody has typed on. */
  const returned = useRef<Answer>(undefined);
  /** The record has the answer, but the app may end before that is stored: until then it stays here. */
  const letGo = useCallback(async () => {
    if (userId === undefined) return;
    const findKept = () => selectKeptAnswer(userId, id, store.getState());
    const kept = findKept();
    await ModularFolderOfflineFeature.taskManager.taskStore.untilWritten();
    if (kept && findKept() === kept) dispatch(DraftStateActions.keepAnswer({ userId, id }));
  }, [id, userId, store, dispatch]);
  useEffect(() => {
    if (userId === undefined || !isWritable) return;
    const kept = selectKeptAnswer(userId, id, store.getState());
    if (returned.current?.text !== text) returned.current = undefined;
    if (text === stored) base.current = stored;
    if (text !== stored && returned.current && returned.current.before !== stored) {
      // The record was opened as this device knew it, and only now comes what somebody has written since.
      hasTyped.current = false;
      latest.current.giveWay();
    } else if (text !== stored && text !== base.current) {
      hasTyped.current = true;
      const found = ModularFolderSelectors.selectOfflineModularFolder(lastingId)(store.getState());
      const record = found && base.current === stored ? { roomId: found.roomId, schemaId: found.schemaId } : undefined;
      dispatch(withoutHurry(DraftStateActions.keepAnswer({ userId, id, answer: { before: stored, text, record } })));
    } else if (kept && (hasTyped.current || kept.text === stored)) {
      letGo().catch(console.error);
    } else if (kept?.before === stored) {
      returned.current = kept;
      base.current = stored;
      latest.current.write(kept.text);
    }
  }, [lastingId, id, stored, text, isWritable, userId, store, dispatch, latest, letGo]);
  // The field hands over what it says when it leaves the screen.
  useEffect(
    () => () => {
      if (hasTyped.current) letGo().catch(console.error);
    },
    [letGo],
  );
}
