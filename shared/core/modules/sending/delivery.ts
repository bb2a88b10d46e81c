import { identity } from 'platform/identity';
import { tabs } from 'platform/tabs';
import { Api } from '../../backend/api';
import { messageDocuments } from '../../backend/documents/messages';
import { HttpError } from '../../backend/errors';
import { fileAllocator } from '../../files/fileAllocator';
import { fileUpload } from '../../files/fileUpload';
import { hasOwnBackEnd } from '../../runtime/environment';
import { wait } from '../../runtime/sagaHelpers';
import { getStore } from '../../runtime/store';
import type { OfflineMessage } from '../offlineMessage/types';
import { describeUnfiled } from './describeUnfiled';

type FileMessage = Extract<OfflineMessage, { file: unknown }>;
type Image = Extract<FileMessage, { type: 'image' }>;
type Forward = Extract<OfflineMessage, { type: 'forwarded' }>;

/** Brings a message that was prepared to the back end, unless it's taken back on the way. */
type Send = (takenBack: AbortSignal) => Promise<unknown>;

/** In bytes. A picture up to here travels with the message itself. */
const ONESHOT_LIMIT = 1024 * 1024;

const LOOKUP_TRIES = 5;
const LOOKUP_PAUSE_MS = 1000;

/** Somebody else may have signed in by now, in whose name the message would appear. */
export function requireSender({ senderId }: { senderId?: string }): void {
  if (identity.currentIdentity()?.uid !== senderId) throw new HttpError(401, 'The sender has signed out');
}

function requireWanted(message: OfflineMessage, takenBack: AbortSignal): void {
  requireSender(message);
  if (takenBack.aborted) throw new Error('The message was taken back');
}

/** By message, where its file lies if only the call after the upload has met a lost network. */
const uploadedPaths = new Map<string, string>();

async function addFileMessage(message: FileMessage, storagePath: string): Promise<void> {
  const { type, roomId, answerTo, optimisticId, file, caption, coords } = message;
  const content = { filename: file.filename ?? '', storagePath, optimisticId };
  const description = type === 'document' ? {} : { caption, coords };
  uploadedPaths.delete(optimisticId);
  try {
    if (type === 'audio') await Api.addAudioMessageAtomically({ roomId, content, answerTo });
    else await Api.addFileMessageAtomically({ roomId, content: { ...content, ...description }, answerTo });
  } catch (error) {
    if (HttpError.isWorthRepeating(error)) uploadedPaths.set(optimisticId, storagePath);
    throw error;
  }
}

/** The file itself stays where it is until its turn: it may be large. */
async function prepareFile(message: FileMessage): Promise<Send> {
  const { roomId, answerTo, optimisticId, file } = message;
  const uploadedPath = uploadedPaths.get(optimisticId);
  if (uploadedPath) return () => addFileMessage(message, uploadedPath);
  const target = await Api.createFileMessageUploadPath({ roomId, filename: file.filename ?? '', answerTo });
  return async (takenBack) => {
    await fileUpload.upload({ file, ...target }, takenBack);
    requireWanted(message, takenBack);
    await addFileMessage(message, target.storagePath);
  };
}

async function prepareImage(message: Image): Promise<Send> {
  const { roomId, optimisticId, answerTo, file, caption, coords } = message;
  const size = file.size ?? (await fileAllocator.size(file.path));
  if (size === 0 || size > ONESHOT_LIMIT) return prepareFile(message);
  const form = await Api.createOneshotForm({ roomId, optimisticId, answerTo, content: { file, caption, coords } });
  return () => Api.sendOneshotImage(form);
}

/** The documents may show a message a moment after it has left. */
export async function findSentId(roomId: string, optimisticId: string): Promise<string> {
  for (let tries = 1; tries <= LOOKUP_TRIES; tries += 1) {
    const sentId = await messageDocuments.fetchSentMessageId(roomId, optimisticId);
    if (sentId) return sentId;
    await wait(LOOKUP_PAUSE_MS);
  }
  throw new HttpError(404, 'The message has not been sent');
}

/** A message that still waited when it was forwarded only had this device's id. It has left since, being the older one. */
async function findForwardedId({ initialRoomId, initialMessage }: Forward): Promise<string> {
  const { id } = initialMessage;
  if (initialMessage.type === 'log' || initialMessage.optimisticId !== id) return id;
  return findSentId(initialRoomId, id);
}

async function forward(message: Forward, takenBack: AbortSignal): Promise<void> {
  const { roomId, optimisticId, initialRoomId, preserveCaptions } = message;
  const messageId = await findForwardedId(message);
  requireWanted(message, takenBack);
  await Api.forwardMessageInRoom({
    roomId: initialRoomId,
    messageId,
    destRoomId: roomId,
    optimisticId,
    preserveCaptions,
  });
}

/** Does what can be done before the message's turn: nobody sees anything of it, and it may be done again. */
async function prepare(message: OfflineMessage): Promise<Send> {
  const { roomId, optimisticId, answerTo } = message;
  switch (message.type) {
    case 'text':
      return () => Api.addTextMessage({ roomId, text: message.text, optimisticId, answerTo });
    case 'image':
      return prepareImage(message);
    case 'video':
    case 'document':
    case 'audio':
      return prepareFile(message);
    case 'geolocation':
      return () => Api.addGeolocationMessage({ roomId, geolocation: message.geolocation, optimisticId, answerTo });
    case 'forwarded':
      return (takenBack) => forward(message, takenBack);
  }
}

/** The address of an upload expires. */
const LONGEST_KEPT_MS = 5 * 60_000;
/** A call that is silent for longer is made anew at the message's turn, which then is as long as any other's. */
const LONGEST_AWAITED_MS = 10_000;

type Preparation = { message: OfflineMessage; startedAt: number; isDone: boolean; send: Promise<Send> };

/** Never more than one: what it holds may be a picture. */
let ahead: Preparation | undefined;

/** Gets a message ready while the one before it is on its way. What fails is done again at the message's turn. */
export function prepareAhead(message: OfflineMessage): void {
  if (ahead?.message === message) return;
  const preparation: Preparation = { message, startedAt: performance.now(), isDone: false, send: prepare(message) };
  ahead = preparation;
  preparation.send.then(
    () => {
      preparation.isDone = true;
    },
    () => {
      if (ahead === preparation) ahead = undefined;
    },
  );
}

function takePrepared(message: OfflineMessage): Promise<Send> | undefined {
  const preparation = ahead;
  ahead = undefined;
  if (preparation?.message !== message) return undefined;
  const { startedAt, isDone, send } = preparation;
  return performance.now() - startedAt < (isDone ? LONGEST_KEPT_MS : LONGEST_AWAITED_MS) ? send : undefined;
}

/** Messages whose last try got no answer, though it may have arrived, and how often the documents didn't say so either. */
const unanswered = new Map<string, number>();
const LONGEST_LOOKUP_MS = 2_000;
/** Behind some firewalls the documents never answer. A message that is there twice is better than one that never leaves. */
const MOST_LOOKUPS = 3;

const appStartedAt = Date.now();
let mayHaveLeft = true;

/**
 * One was on its way when the app ended, as phones end those in a pocket, and the device may not have noted yet that those
 * before had arrived. They are the oldest of what was left, up to the first that isn't there.
 */
function noteLeftOver({ optimisticId, writtenAt }: OfflineMessage): void {
  const isLeftOver = mayHaveLeft && writtenAt < appStartedAt;
  if (isLeftOver && !unanswered.has(optimisticId)) unanswered.set(optimisticId, 0);
}

/**
 * The hosted back end may take a message as often as it's sent, so it isn't sent again before the documents have said
 * whether it's there. Our own counts it once, and nobody waits long for an answer that only saves an upload.
 */
async function hasArrived(message: OfflineMessage): Promise<boolean> {
  const { roomId, optimisticId } = message;
  const lookups = unanswered.get(optimisticId);
  const isTakenOnce = hasOwnBackEnd();
  // Words are sent sooner than looked for.
  if (lookups === undefined || (isTakenOnce && !('file' in message))) return false;
  const lookup = messageDocuments.fetchSentMessageId(roomId, optimisticId).catch((error) => {
    if (isTakenOnce || lookups + 1 === MOST_LOOKUPS || !HttpError.isWorthRepeating(error)) return undefined;
    unanswered.set(optimisticId, lookups + 1);
    throw error;
  });
  const sentId = await (isTakenOnce ? Promise.race([lookup, wait(LONGEST_LOOKUP_MS)]) : lookup);
  unanswered.delete(optimisticId);
  return Boolean(sentId);
}

/** By id, files that their conversation has, and that a lost network keeps from their directory. */
const unfiled = new Set<string>();

export const isUnfiled = ({ optimisticId }: OfflineMessage): boolean => unfiled.has(optimisticId);

async function sendOnce(message: OfflineMessage, takenBack: AbortSignal): Promise<void> {
  if (isUnfiled(message) || (await hasArrived(message))) return;
  mayHaveLeft = false;
  const send = await (takePrepared(message) ?? prepare(message));
  requireWanted(message, takenBack);
  try {
    await send(takenBack);
  } catch (error) {
    if (HttpError.isWithoutAnswer(error)) unanswered.set(message.optimisticId, 0);
    throw error;
  }
}

/** What the directory refuses stays in the conversation, and can be filed from there. */
async function putIntoDirectory(message: OfflineMessage, directoryId: string): Promise<void> {
  const { roomId, optimisticId } = message;
  unfiled.delete(optimisticId);
  try {
    const messageId = await findSentId(roomId, optimisticId);
    requireSender(message);
    await Api.addDirectoryFilesFromMessages({ roomId, directoryId, messageIds: [messageId] });
  } catch (error) {
    if (HttpError.isWorthRepeating(error)) {
      unfiled.add(optimisticId);
      throw error;
    }
    // An earlier try put it there, and only its answer was lost.
    if (HttpError.isHttpErrorWithCode(error, 'AllFilesAlreadyExist')) return;
    console.error('Cannot put a sent file into its directory', error);
    getStore().dispatch(describeUnfiled());
  }
}

async function deliverNow(message: OfflineMessage, takenBack: AbortSignal): Promise<void> {
  requireWanted(message, takenBack);
  noteLeftOver(message);
  await sendOnce(message, takenBack);
  if ('file' in message && message.directoryId) await putIntoDirectory(message, message.directoryId);
}

/**
 * Resolves once the back end has the message. Several tabs of a browser may have it in their queues: words are soon there
 * and count once, but a film that all of them upload takes as many times as long.
 */
export const deliver = (message: OfflineMessage, takenBack: AbortSignal): Promise<void> =>
  'file' in message
    ? tabs.takeTurn(`sending ${message.optimisticId}`, () => deliverNow(message, takenBack))
    : deliverNow(message, takenBack);
