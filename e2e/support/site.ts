import type { Page } from '@playwright/test';
import type { Makers } from '../../service/makers';
import type { Finger } from './finger';
import { waitForStart } from './page';

/** A conversation of Ann's and Ben's, and what journeys do there. */

const startAt = Date.parse('2026-05-04T08:00:00Z');
export const timeOf = (number: number) => new Date(startAt + number * 60_000);
export const textOf = (number: number) => `Message ${number}`;

/** One message a minute, all by Ben. */
export const makeHistory = (length: number) =>
  Array.from({ length }, (_, number) => ({
    id: `m${number}`,
    senderId: 'ben',
    createdAt: timeOf(number),
    text: textOf(number),
  }));

export const message = (page: Page, number: number) => page.getByText(textOf(number), { exact: true });

export async function openRoom(page: Page, roomId = 'site'): Promise<void> {
  await page.goto(`/conversations/${roomId}`);
  await waitForStart(page);
}

/** A swipe that comes to rest before the finger leaves: the list stays where it is. */
export async function dragList(finger: Finger, distance: number): Promise<void> {
  await finger.down({ x: 200, y: 440 - distance / 2 });
  await finger.move({ x: 200, y: 440 + distance / 2 }, 200);
  await finger.move({ x: 200, y: 440 + distance / 2 }, 100);
  await finger.up();
}

/** A room of Ann's and Ben's. */
export function makeSite({ makePool, makeRoom, makeUser }: Makers): void {
  makePool({ id: 'acme', name: 'Acme Builders' });
  makeUser({ id: 'ann', firstName: 'Ann', lastName: 'Baker', pools: { acme: 'standard' } });
  makeUser({ id: 'ben', firstName: 'Ben', lastName: 'Carter', pools: { acme: 'owner' } });
  makeRoom({ id: 'site', poolId: 'acme', title: 'Riverside', memberIds: ['ben', 'ann'] });
}

/** With so many messages, all read by Ann. */
export const makeReadSite = (length: number) => (makers: Makers) => {
  makeSite(makers);
  makers.makeMessages('site', makeHistory(length));
  makers.readRoom({ roomId: 'site', userIds: ['ann'] });
};
