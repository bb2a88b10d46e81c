import { backEndUrl } from '../internal/backEnd';

export type Opening = { user?: string; text?: string; article?: string };

/** After the "#", where no server writes it down. */
export function createMessengerAddress(opening: Opening): string {
  const given = Object.entries(opening).filter((entry): entry is [string, string] => entry[1] !== undefined);
  return `${backEndUrl}/support.html#${new URLSearchParams(given)}`;
}
