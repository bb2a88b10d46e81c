import { tabs } from 'platform/tabs';
import { all, call, cancel, put, select, spawn, take, takeEvery } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import { untilReached } from '../../../backend/untilReached';
import { getSectionLockInfo } from '../../../domain/record/locks';
import type { ModularRecordProperty } from '../../../domain/record/types';
import { findColumn } from '../../../domain/schema/search';
import { offlineReduxBundle } from '../../../offline/offlineReduxBundle';
import { parseDate } from '../../../runtime/helpers';
import { waitForRestored } from '../../../runtime/persistence';
import { waitFor } from '../../../runtime/sagaHelpers';
import { DraftStateActions } from '../../draft/actions';
import { selectKeptAnswer } from '../../draft/selectors';
import { DRAFT_STORAGE_KEY } from '../../draft/state';
import type { Answer, DraftSlice } from '../../draft/types';
import { selectSchemaRootSection } from '../../schema/selectors';
import type { SchemaSlice } from '../../schema/types';
import { UserActions } from '../../user/actions';
import { selectCurrentUserId } from '../../user/selectors';
import type { UserSlice } from '../../user/types';
import { ModularFolderActions } from '../actions';
import { OfflineModularFolderActions } from '../offlineBundle';
import { ModularFolderOfflineFeature } from '../offlineFeature';
import { selectModularFolderRoomLoadStatus, selectOfflineModularFolder } from '../selectors';
import type { ModularFolderSlice } from '../types';

type State = DraftSlice & ModularFolderSlice & SchemaSlice & UserSlice;
type Typing = ReturnType<typeof DraftStateActions.keepAnswer> & { meta?: { isFromOtherTab?: true } };

/** For the tab in which somebody types: another one would hand over half a sentence. */
const getClaim = (id: string) => `answer ${id}`;

function claimTyped({ payload: { id, answer }, meta }: Typing): void {
  if (meta?.isFromOtherTab) return;
  if (answer) tabs.claim(getClaim(id)).catch(console.error);
  else tabs.release(getClaim(id));
}

/** What leaving the field would have written, unless the record holds something newer. Nothing where it takes none now. */
const selectProperty =
  (recordId: string, columnKey: string, { before, text }: Answer) =>
  (state: State): ModularRecordProperty | 'outdated' | undefined => {
    const { schemaId, properties = {} } = selectOfflineModularFolder(recordId)(state) ?? {};
    const rootSection = selectSchemaRootSection(schemaId)(state);
    const column = rootSection && findColumn(rootSection, columnKey, ['shortText', 'longText', 'number', 'currency']);
    if (!column || getSectionLockInfo(rootSection, properties, columnKey).isLocked) return undefined;
    const isAmount = column.type === 'number' || column.type === 'currency';
    const read = (typed: string) => (isAmount ? (typed === '' ? undefined : Number(typed)) : typed);
    const value = read(text);
    if (Number.isNaN(value)) return undefined;
    const isWanted = (properties[columnKey]?.value ?? read('')) === read(before);
    return isWanted ? ({ columnType: column.type, value } as ModularRecordProperty) : 'outdated';
  };

function* handOver(userId: string, typedId: string, answer: Answer) {
  if (!answer.record) return;
  const { roomId, schemaId } = answer.record;
  yield* waitFor(selectSchemaRootSection(schemaId));
  if (!(yield* call(tabs.claim, getClaim(typedId)))) return;
  yield* put(ModularFolderActions.subscribeForRoom({ roomId }));
  try {
    // What the device has kept doesn't tell what colleagues have written since.
    yield* waitFor((state: State) => selectModularFolderRoomLoadStatus(roomId)(state) === 'network');
    const [givenId = '', columnKey = ''] = typedId.split(' ');
    const recordId = yield* select(offlineReduxBundle.selectCorrespondingId(givenId));
    // The list is known to be the newest before all of it is in the store.
    const [newest] = yield* call(() => untilReached(() => Firestore.fetchNewestModularFolders(roomId, [recordId])));
    const changedAt = newest && parseDate(newest.updatedAt);
    yield* waitFor(({ modularFolders: { modularFolders } }: State) => {
      const known = modularFolders[recordId]?.updatedAt;
      return !changedAt || (known && known >= changedAt);
    });
    const id = `${recordId} ${columnKey}`;
    const kept = yield* select((state: State) => selectKeptAnswer(userId, id, state));
    const property = yield* select(selectProperty(recordId, columnKey, answer));
    // Whoever has typed on hands it over by leaving the field.
    if (!property || kept?.text !== answer.text) return;
    if (property !== 'outdated') {
      const properties = [[columnKey, property]] as const;
      yield* put(OfflineModularFolderActions.edit({ editions: [{ id: recordId, properties }] }));
      yield* call(() => ModularFolderOfflineFeature.taskManager.taskStore.untilWritten());
    }
    // Should colleagues take their words back one day, these don't return.
    yield* put(DraftStateActions.keepAnswer({ userId, id }));
  } finally {
    tabs.release(getClaim(typedId));
    yield* put(ModularFolderActions.unsubscribeForRoom({ roomId }));
  }
}

/** The app has ended with the cursor still in a field. What was typed there reaches the record after the next start. */
export function* handOverTypedSaga() {
  yield* takeEvery(DraftStateActions.keepAnswer, claimTyped);
  yield* waitForRestored(DRAFT_STORAGE_KEY);
  for (;;) {
    const userId = yield* waitFor(selectCurrentUserId);
    const answers = yield* select(({ draft }: DraftSlice) => Object.entries(draft.answers?.[userId] ?? {}));
    const tasks = yield* all(answers.map(([id, answer]) => spawn(handOver, userId, id, answer)));
    yield* take(UserActions.userDisconnectedFromFirebase);
    yield* cancel(tasks);
  }
}
