import type { LanguageDetectorModule } from 'i18next';
import { device } from 'platform/device';

/** The start language is the device's; it is never remembered. */
export const languageDetector: LanguageDetectorModule = {
  type: 'languageDetector',
  init: () => undefined,
  detect: () => device.getLanguage() || undefined,
  cacheUserLanguage: () => undefined,
};
