import type { Area } from './types';

/** Asked by the app, often, to learn whether there is a network. */
export const reachable: Area = {
  path: '/reachable',
  async handle({ response }) {
    response.writeHead(204, { 'cache-control': 'no-store' }).end();
  },
};
