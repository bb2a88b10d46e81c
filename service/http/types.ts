import type { IncomingMessage, ServerResponse } from 'node:http';

export type Exchange = { request: IncomingMessage; response: ServerResponse; url: URL };

/** One part of the back end's address space. The first area whose `path` begins the request's path answers it. */
export interface Area {
  readonly path: string;
  handle(exchange: Exchange): Promise<void>;
}
