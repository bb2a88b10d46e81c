import type { Message } from '../message';
import { ALLOWED, getRoomPermissions, refused } from './granted';
import type { Actor, Guard, GuardResult } from './types';

type MessageSubject = Pick<Message, 'senderId' | 'createdAt' | 'type'>;

const RECENT_MS = 24 * 60 * 60 * 1000;

function getMessageContext(actor: Actor, poolId: string, { senderId, createdAt, type }: MessageSubject) {
  const permissions = getRoomPermissions(actor, poolId);
  const isModerator = permissions.moderate === true;
  const isCorrector = isModerator || permissions.correct === true;
  return {
    isModerator,
    isCorrector,
    isTalker: isCorrector || permissions.talk === true,
    isOwned: senderId === actor.userId,
    isRecent: createdAt.getTime() > Date.now() - RECENT_MS,
    isText: type === 'text',
  };
}

type MessageContext = ReturnType<typeof getMessageContext>;

/** What everybody may do with their own messages: for a day, or for good when they correct those of others. */
const isTheirs = ({ isOwned, isRecent, isTalker, isCorrector }: MessageContext) =>
  isOwned && (isCorrector || (isRecent && isTalker));

function refuse({ isOwned, isRecent }: MessageContext): GuardResult {
  if (!isOwned) return refused('ownership');
  return refused(isRecent ? 'unauthorized' : 'time');
}

/** Nobody puts words into another's mouth, but a picture's caption or place may be put right. */
const edit: Guard<[MessageSubject]> = (...args) => {
  const context = getMessageContext(...args);
  return isTheirs(context) || (context.isCorrector && !context.isText) ? ALLOWED : refuse(context);
};

export const MessageGuards = {
  editText: edit,
  editCaption: edit,
  editGeolocation: edit,
  delete: ((...args) => {
    const context = getMessageContext(...args);
    return context.isModerator || isTheirs(context) ? ALLOWED : refuse(context);
  }) as Guard<[MessageSubject]>,
};
