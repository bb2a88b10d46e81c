import type { Page } from '@playwright/test';

/** Where up is, along the phone's own axes. */
const ways = {
  upright: { x: 0, y: 9.8, z: 0 },
  'on its left side': { x: 9.8, y: 0, z: 0 },
  'on its right side': { x: -9.8, y: 0, z: 0 },
};

/** Takes the phone into a hand, upright at first. The function that this gives turns it; the screen doesn't turn along. */
export async function takeInHand(page: Page): Promise<(way: keyof typeof ways) => Promise<void>> {
  await page.context().grantPermissions(['accelerometer', 'gyroscope']);
  const debugging = await page.context().newCDPSession(page);
  const turn = async (way: keyof typeof ways) => {
    await debugging.send('Emulation.setSensorOverrideReadings', { type: 'gravity', reading: { xyz: ways[way] } });
  };
  const metadata = { available: true, maximumFrequency: 60 };
  await debugging.send('Emulation.setSensorOverrideEnabled', { enabled: true, type: 'gravity', metadata });
  await turn('upright');
  return turn;
}
