import sharp from 'sharp';
import type { BackEnd } from '../../testing/backEnd';
import { callAs } from '../../testing/caller';
import { expect } from './app';

export const drawPhoto = () =>
  sharp({ create: { width: 800, height: 600, channels: 3, background: 'orange' } })
    .jpeg()
    .toBuffer();

/** Photos of Ben's in the site's room, in this order. Each says in words what it shows. */
export async function sendPhotos(backEnd: BackEnd, ...captions: readonly string[]): Promise<void> {
  const photo = new Blob([new Uint8Array(await drawPhoto())]);
  for (const content of captions) {
    const form = new FormData();
    const caption = [{ type: 'text', content }];
    form.append('data', JSON.stringify({ roomId: 'site', optimisticId: content.slice(0, 20), caption }));
    form.append('photo.jpg', photo, 'photo.jpg');
    expect(await callAs(backEnd, 'ben', 'sendOneshotImage', form)).toMatchObject({ status: 200 });
  }
}
