import { defineConfig } from '@playwright/test';
import { cameraFilm } from './e2e/support/cameraFilm';

/** A phone in a person's hand: touch, its pixel density, a camera and a position that answer. */
export default defineConfig({
  testDir: 'e2e',
  globalSetup: './e2e/support/cameraFilm',
  timeout: 60_000,
  expect: { timeout: 10_000 },
  workers: 4,
  // Touches and frames depend on how busy the machine is. What fails twice in a row is a fault.
  retries: 1,
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  use: {
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    isMobile: true,
    locale: 'en-GB',
    timezoneId: 'Europe/Paris',
    geolocation: { latitude: 48.8566, longitude: 2.3522 },
    permissions: ['geolocation', 'camera', 'microphone'],
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
      args: [
        '--use-fake-device-for-media-stream',
        `--use-file-for-fake-video-capture=${cameraFilm}`,
        '--use-fake-ui-for-media-stream',
        '--disable-background-networking',
      ],
    },
  },
});
