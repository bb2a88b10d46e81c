import { alerts } from 'platform/alerts';
import { sharing } from 'platform/sharing';
import { tabs } from 'platform/tabs';
import { call, cancel, fork, select, take } from 'typed-redux-saga';
import type { InputPartition } from '../../domain/attachment';
import { InputPartitionHelper } from '../../domain/inputPartition/inputPartitionHelper';
import { i18n, i18nReady } from '../../localisation/i18n';
import { BatchActions } from '../../runtime/batching';
import { uuid } from '../../runtime/device';
import { waitForRestored } from '../../runtime/persistence';
import { waitFor } from '../../runtime/sagaHelpers';
import { getStore } from '../../runtime/store';
import { DraftStateActions } from '../draft/actions';
import { selectDraft } from '../draft/selectors';
import { DRAFT_STORAGE_KEY } from '../draft/state';
import type { DraftSlice } from '../draft/types';
import { stagedFiles } from '../fileBucket/stagedFiles';
import { forgetOfflineMessage } from '../offlineMessage/actions';
import { selectOwnQueue } from '../offlineMessage/selectors';
import type { OfflineMessage, OfflineMessageSlice } from '../offlineMessage/types';
import { UserActions } from '../user/actions';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { deleteOptimisticMessage } from './actions';
import { isConversationMissing } from './isConversationGone';
import { getUsernameFromUserId } from './useMentionAwareTextState';

type State = DraftSlice & OfflineMessageSlice & UserSlice;

const getWords = (message: OfflineMessage): readonly InputPartition[] =>
  message.type === 'text' ? message.text : ('caption' in message && message.caption) || [];

/** What the user has written in the room and nobody has got, with what is still in the field. */
function readUnsentWords(state: State, roomId: string): readonly string[] {
  const waiting = selectOwnQueue(state).filter((message) => message.roomId === roomId);
  return [...waiting.map(getWords), selectDraft(selectCurrentUserId(state), roomId)(state)]
    .map((words) => InputPartitionHelper.inputPartitionsToText(words, getUsernameFromUserId))
    .filter((text) => text.trim() !== '');
}

const readUnsentFiles = (state: State, roomId: string): readonly string[] =>
  selectOwnQueue(state).flatMap((message) =>
    message.roomId === roomId && 'file' in message ? [message.file.path] : [],
  );

/** Words and files by room id. The refusal of a message and the end of its conversation come together. */
const returned = new Map<string, readonly string[]>();

type Unsent = {
  roomId: string;
  title: string;
  message: string;
  texts: readonly string[];
  paths: readonly string[];
};

const joinTexts = (texts: readonly string[]) => texts.join('\n\n');
const getReturned = (roomId: string) => returned.get(roomId) ?? [];
const noteReturned = ({ roomId, texts, paths }: Unsent) =>
  returned.set(roomId, [...getReturned(roomId), ...texts, ...paths]);

type Loss = {
  title: string;
  message?: string;
  /** What was for something else in the conversation, such as its records. */
  otherWords?: readonly string[];
  otherPaths?: readonly string[];
};

/** Answers whether its author has it now. Not every phone's sheet takes words beside files. */
async function handOver({ texts, paths }: Unsent): Promise<boolean> {
  if (texts.length > 0) sharing.copyToClipboard(joinTexts(texts)).catch(console.error);
  if (paths.length === 0) return true;
  const outcome = await sharing.share({ paths }).catch(console.error);
  return outcome !== undefined && outcome !== 'dismissed';
}

/** Nobody can send again what was refused there, nor take it back: it leaves the phone once its author has answered. */
async function forgetRefused(roomId: string): Promise<void> {
  const store = getStore<State>();
  const refused = selectOwnQueue(store.getState()).filter((message) => message.hasError && message.roomId === roomId);
  // The conversation may still be there, without the record that the work was for.
  if (refused.length === 0 || !(await isConversationMissing(roomId))) return;
  const actions = refused.flatMap(({ optimisticId }) => [
    ...forgetOfflineMessage(optimisticId),
    deleteOptimisticMessage({ roomId, optimisticId }),
  ]);
  store.dispatch(BatchActions({ actions }));
  await stagedFiles.leave(refused.flatMap((message) => ('file' in message ? [message.file.path] : [])));
}

/** Under such ids it is kept until its author has taken it or let it go. */
const KEPT_ID_START = 'came back ';

/** By id, the alerts that their reader has yet to answer. */
const open = new Map<string, { unsent: Unsent; close: () => void }>();

const isOffering = (roomId: string) => [...open.values()].some(({ unsent }) => unsent.roomId === roomId);

/** Photos are refused one by one, and each comes back with those before it: they aren't offered twice. */
function closeRepeated(userId: string, { roomId, texts, paths }: Unsent): void {
  const offered = new Set([...texts, ...paths]);
  for (const [id, { unsent, close }] of open) {
    if (unsent.roomId !== roomId || ![...unsent.texts, ...unsent.paths].every((one) => offered.has(one))) continue;
    close();
    open.delete(id);
    getStore().dispatch(DraftStateActions.keepBegun({ userId, id }));
  }
}

function offer(userId: string, id: string, unsent: Unsent): void {
  const { title, message, paths } = unsent;
  const forget = () => {
    open.delete(id);
    getStore().dispatch(DraftStateActions.keepBegun({ userId, id }));
    void forgetRefused(unsent.roomId);
  };
  const take = async () => {
    open.delete(id);
    if (await handOver(unsent)) forget();
    // Whoever has closed the sheet, or got none, is asked once more.
    else offer(userId, id, unsent);
  };
  const close = alerts.show({
    title,
    message,
    buttons: [
      { text: i18n.t(paths.length > 0 ? 'share' : 'copy'), onPress: () => void take() },
      { text: i18n.t('close'), style: 'cancel', onPress: forget },
    ],
    isPersonal: true,
  });
  open.set(id, { unsent, close });
}

function* offerKept(userId: string) {
  const begun = yield* select(({ draft }: DraftSlice) => draft.begun?.[userId] ?? {});
  const kept = Object.entries(begun).filter(([id]) => id.startsWith(KEPT_ID_START)) as [string, Unsent][];
  // Some of it may be refused only now.
  for (const [, unsent] of kept) noteReturned(unsent);
  yield* call(() => i18nReady);
  for (const [id, unsent] of kept) {
    // Another tab may be showing it.
    if (yield* call(tabs.claim, id)) offer(userId, id, unsent);
  }
}

/** The app may have ended before its author saw what came back, or somebody else may have taken over the phone. */
export function* offerKeptUnsentSaga() {
  yield* call(waitForRestored, DRAFT_STORAGE_KEY);
  for (;;) {
    const offering = yield* fork(offerKept, yield* waitFor(selectCurrentUserId));
    yield* take(UserActions.userDisconnectedFromFirebase);
    yield* cancel(offering);
  }
}

/**
 * For words and files in a conversation that is gone: they are still their author's, who couldn't get at them any more.
 * Answers whether there are any before their eyes, from which they also learn of its end.
 */
export function returnUnsent(state: State, roomId: string, loss: Loss): boolean {
  const { title, message, otherWords = [], otherPaths = [] } = loss;
  const userId = selectCurrentUserId(state);
  const texts = [...readUnsentWords(state, roomId), ...otherWords];
  const paths = [...readUnsentFiles(state, roomId), ...otherPaths];
  const known = getReturned(roomId);
  if (!userId || [...texts, ...paths].every((one) => known.includes(one))) return isOffering(roomId);
  const parts = [
    message,
    texts.length > 0 && `${i18n.t('modularFolderLostAnswers')}\n\n${joinTexts(texts)}`,
    paths.length > 0 && i18n.t('unsentFilesKept'),
  ];
  const id = `${KEPT_ID_START}${uuid()}`;
  const unsent: Unsent = { roomId, title, message: parts.filter(Boolean).join('\n\n'), texts, paths };
  noteReturned(unsent);
  closeRepeated(userId, unsent);
  tabs.claim(id).catch(console.error);
  getStore().dispatch(DraftStateActions.keepBegun({ userId, id, value: unsent }));
  offer(userId, id, unsent);
  return true;
}
