import { backEndUrl } from '../internal/backEnd';

export type Opening = { user?: string; text?: string; article?: string };

/** After the "#", where no server writes it down. An article has a way on to the team, which is then told of both. */
export function createMessengerAddress(opening: Opening): string {
  const given = Object.entries(opening).filter((entry): entry is [string, string] => entry[1] !== undefined);
  const page = opening.article === undefined ? 'support.html' : 'help.html';
  return `${backEndUrl}/${page}#${new URLSearchParams(given)}`;
}
