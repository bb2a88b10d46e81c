import { identity } from 'platform/identity';
import { Api } from '../../backend/api';
import { Firestore } from '../../backend/documents';
import { HttpError } from '../../backend/errors';
import { untilAnswered } from '../../backend/untilAnswered';

/** Gives the new workspace's id. One that was made by an earlier try, without an answer, is that workspace too. */
export async function createWorkspace(name: string, language: string, timeZone: string): Promise<string> {
  const findOwn = async () => {
    const pool = await Firestore.getPoolByName(name);
    return pool?.creatorId === identity.currentIdentity()?.uid ? pool?.id : undefined;
  };
  try {
    return await untilAnswered(() => Api.createOwnWorkspace(name, language, timeZone), findOwn);
  } catch (error) {
    // The name was free when it was chosen, so whoever has taken it may be this very person.
    const own = HttpError.isWithoutAnswer(error) ? undefined : await findOwn();
    if (own) return own;
    throw error;
  }
}
