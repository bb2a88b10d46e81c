import { join } from 'node:path';

const dist = join(__dirname, '../../dist');

/** What `scripts/buildApp.mjs` built. Other builds may be named, to work beside somebody else's. */
export const builds = {
  app: process.env.APP ?? join(dist, 'web'),
  gallery: process.env.GALLERY ?? join(dist, 'gallery'),
  barePage: process.env.BARE_PAGE ?? join(dist, 'barePage'),
};
