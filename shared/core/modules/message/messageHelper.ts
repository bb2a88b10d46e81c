/*
 * Builds the predicates by which other code tells messages apart, and gathers them in one frozen
 * object. Those made by `isOfType` narrow the type, so that the fields of that kind can be read
 * afterwards.
 */
import type { Message, MessageType, UserMessage } from '../../domain/message';

type OfType<Type extends MessageType> = Extract<Message, { type: Type }>;

/**
 * Widened to all message types, so that `has` can be asked about a log as well; it answers false.
 */
const userMessageTypesSet: ReadonlySet<MessageType> = new Set<UserMessage['type']>([
  'text',
  'image',
  'audio',
  'video',
  'document',
  'geolocation',
]);

/**
 * Accepts undefined and answers false, so the result of a lookup can be passed straight in.
 */
const isOfType =
  <Type extends MessageType>(...types: readonly Type[]) =>
  (message: Message | undefined): message is OfType<Type> =>
    message !== undefined && (types as readonly MessageType[]).includes(message.type);

const isUserMessage = (message: Message): message is UserMessage => userMessageTypesSet.has(message.type);

/**
 * The kind is checked first because a log doesn't have these fields; for a log the answer is
 * false.
 */
const has = (field: 'forwarded' | 'answerTo' | 'deletedAt') => (message: Message) =>
  isUserMessage(message) && Boolean(message[field]);

/** What kind of message it is, and what it can hold. */
export const MessageHelper = Object.freeze({
  userMessageTypesSet,

  isText: isOfType('text'),
  isImage: isOfType('image'),
  isVideo: isOfType('video'),
  isDocument: isOfType('document'),
  isAudio: isOfType('audio'),
  isGeolocation: isOfType('geolocation'),
  isLog: isOfType('log'),

  isForwarded: has('forwarded'),
  isAnswering: has('answerTo'),
  isDeleted: has('deletedAt'),
  isPersisted: (message: Message) => isUserMessage(message) && message.sendingStatus === 'persisted',
  /** Written by somebody else. Whether it answers another message says `isAnswering`. */
  isReply: (message: Message) => isUserMessage(message) && message.isReply,
  isUserMessage,

  hasTextCapability: isOfType('text', 'image', 'video', 'audio'),
  hasCaptionEditionCapability: isOfType('image', 'video'),
  hasAttachment: isOfType('image', 'video', 'document', 'audio'),
  hasGeolocatedAttachment: isOfType('image', 'video'),
});
