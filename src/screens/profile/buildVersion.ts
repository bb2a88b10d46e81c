import { expo } from '../../../app.json';

/** By which a phone tells one build of a version from the next. */
export const buildVersion = expo.android.versionCode;
