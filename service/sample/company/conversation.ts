import type { RawText, Stored } from 'shared/core/backend/raw';
import type { MessageInput } from '../../makers';
import type { Random } from '../../random';
import type { Media } from '../media';
import type { Exchange, Line } from './lines';
import { hour, minute } from './setting';
import { type Address, spotOn } from './spots';
import { staff } from './staff';

type Setting = {
  roomId: string;
  media: Media;
  random: Random;
  lastAt: Date;
  /** Least and most hours between two exchanges. */
  pause: readonly [least: number, most: number];
  /** Where the photos are taken. */
  address?: Address;
};

/** The last moment of work at or before that time: nobody writes at night or on a Sunday. */
function backToWork(time: number): number {
  const date = new Date(time);
  while (date.getUTCHours() < 6 || date.getUTCHours() > 16 || date.getUTCDay() % 6 === 0) {
    date.setTime(date.getTime() - hour);
  }
  return date.getTime();
}

/** Gives each message its time, counted back from the last one. */
function schedule(conversation: readonly Exchange[], { lastAt, pause, random }: Setting): Date[] {
  const times: Date[] = [];
  let time = lastAt.getTime();
  for (const exchange of conversation.toReversed()) {
    for (const _ of exchange) {
      times.unshift(new Date(time));
      time -= random.between(20, 400) * 1000;
    }
    time = backToWork(time - random.between(pause[0] * 60, pause[1] * 60) * minute);
  }
  return times;
}

/** "@tom" stands for a mention, everything else for itself. */
function textOf(words: string): Stored<RawText> {
  return words.split(/(@\w+)/).flatMap((content): Stored<RawText> => {
    const name = content.startsWith('@') ? content.slice(1) : undefined;
    if (name === 'everyone') return [{ type: 'mention-everyone' }];
    if (name && name in staff) return [{ type: 'mention', userId: name }];
    return content ? [{ type: 'text', content }] : [];
  });
}

function contentOf({ text = '', sends }: Line, media: Media, geolocation?: ReturnType<typeof spotOn>): MessageInput {
  const words = textOf(text);
  if (!sends) return { text: words };
  if (sends === 'film') return { type: 'video', attachment: { original: media.crane, caption: words } };
  if (sends === 'voice') return { type: 'audio', attachment: { original: media.voice, transcription: words } };
  if ('plan' in sends) return { type: 'document', attachment: { original: media.plan(sends.plan) } };
  if ('photo' in sends) {
    return {
      type: 'image',
      attachment: { original: media.photo(sends.photo, sends.look), caption: words, geolocation },
    };
  }
  const [description, latitude, longitude] = sends.place;
  return {
    type: 'geolocation',
    geolocation: { coords: { latitude, longitude }, address: { description } },
    thumbnail: media.map({ latitude, longitude }),
  };
}

/** A message whose time is settled. */
export type Dated = MessageInput & { id: string; createdAt: Date };

/** Turns a script into the messages of a room, with ids that name their place in it. */
export function messagesOf(conversation: readonly Exchange[], setting: Setting): Dated[] {
  const { roomId, media, lastAt, address } = setting;
  const times = schedule(conversation, setting);
  const idAt = (at: number) => `${roomId}-${at + 1}`;
  return conversation.flat().map((line, at) => {
    const createdAt = times[at] ?? lastAt;
    const reactedAt = new Date(Math.min(createdAt.getTime() + 3 * minute, lastAt.getTime()));
    const reactions = Object.entries(line.reactions ?? {}).map(([userId, emoji]) => [userId, { emoji, reactedAt }]);
    return {
      // Not every phone knows where it is.
      ...contentOf(line, media, address && at % 6 > 0 ? spotOn(address, at) : undefined),
      id: idAt(at),
      senderId: line.by,
      createdAt,
      updatedAt: reactions.length > 0 ? reactedAt : createdAt,
      reactions: Object.fromEntries(reactions),
      answerTo: line.answers ? idAt(at - line.answers) : undefined,
      forwarded: line.forwardedFrom ? { by: line.by, from: line.forwardedFrom } : undefined,
      ...(line.isDeleted && { deletedAt: reactedAt, deletedBy: line.by }),
    };
  });
}
