import type { BackEnd } from './backEnd';

export type CallAnswer = {
  status: number;
  result?: unknown;
  error?: { message: string; details?: Record<string, unknown> };
};
export type Caller = {
  /** The "Authorization" value of a person who has signed in. */
  readonly authorization: string;
  /** Takes the name that travels ("v69-addTextMessage"), and a payload or a whole form. */
  call(wireName: string, payload?: unknown): Promise<CallAnswer>;
};

/**
 * A test that writes thousands of documents keeps its back end from everything else. Connections that were idle meanwhile
 * are closed just as the next request takes one, so none is kept.
 */
const connection = 'close';

/** Signs a person in with a custom token and calls the back end as bare requests, without the app's code between. */
export async function signIn(url: string, customToken: string): Promise<Caller> {
  const answer = await fetch(`${url}/identitytoolkit.googleapis.com/v1/accounts:signInWithCustomToken`, {
    method: 'POST',
    headers: { connection },
    body: JSON.stringify({ token: customToken, returnSecureToken: true }),
  });
  const { idToken } = (await answer.json()) as { idToken: string };
  const authorization = `Bearer ${idToken}`;
  return {
    authorization,
    async call(wireName, payload = {}) {
      const isForm = payload instanceof FormData;
      const answer = await fetch(`${url}/app/${wireName}`, {
        method: 'POST',
        headers: { authorization, connection, ...(!isForm && { 'content-type': 'application/json' }) },
        body: isForm ? payload : JSON.stringify({ data: payload }),
      });
      return { status: answer.status, ...((await answer.json()) as object) };
    },
  };
}

/** One call of somebody who has an account, as from another device. */
export async function callAs(backEnd: BackEnd, userId: string, name: string, payload: object): Promise<CallAnswer> {
  const caller = await signIn(backEnd.url, await backEnd.customToken(userId));
  return caller.call(`v69-${name}`, payload);
}
