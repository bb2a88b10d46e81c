/*
 * Decodes a request's path, and answers a broken escape such as "/%" with 400.
 */
import { Refusal } from './refusal';

export function decodePath(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    throw new Refusal(400, 'MalformedAddress');
  }
}
