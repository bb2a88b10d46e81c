import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test as base } from '@playwright/test';
import { type BackEnd, startBackEnd } from '../../testing/backEnd';
import { type Network, startNetwork } from '../../testing/network';
import { buildPage, platformPage } from './buildPage';

type Fixtures = {
  /** The script that the page is made of. */
  entryPoint: string;
  appFolder: string;
  backEnd: BackEnd;
  /** The page comes by this way, and so does everything that it asks for. */
  network: Network;
};

/** A page of the app's code without its screens: the tests call what the page lays open, through a network that can fail. */
export const test = base.extend<Fixtures>({
  entryPoint: [platformPage, { option: true }],
  appFolder: async ({ entryPoint }, use) => {
    const folder = await mkdtemp(join(tmpdir(), 'app-'));
    await buildPage(folder, 'First build', entryPoint);
    await use(folder);
    await rm(folder, { recursive: true });
  },
  backEnd: async ({ appFolder }, use) => {
    const backEnd = await startBackEnd({ appFolder });
    await use(backEnd);
    await backEnd.stop();
  },
  network: async ({ backEnd }, use) => {
    const network = await startNetwork(backEnd.url);
    await use(network);
    await network.stop();
  },
  baseURL: ({ network }, use) => use(network.url),
});

export { expect } from '@playwright/test';
