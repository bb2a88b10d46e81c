/*
 * Answers for the phone's modules within one app process, keeping what is stored in PHONE_FOLDER
 * so that a later process finds it again. Databases run through a countdown that can end the
 * process, while texts are read once at load, then served from memory and written out whole at
 * each change.
 */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { openSqlite } from './sqlite';

/** What the platform takes from the phone, under the names of all its modules. What nobody needs here does nothing. */

const { PHONE_FOLDER = '', STATEMENTS = 'Infinity' } = process.env;

let statementsLeft = Number(STATEMENTS);
/** A phone ends an app at any moment, also while it stores something. */
function endInTime(): void {
  statementsLeft -= 1;
  // With STATEMENTS=2 the count goes 1, 0, -1, so the third statement never runs. Infinity minus
  // one stays Infinity, which ends nothing.
  if (statementsLeft < 0) process.kill(process.pid, 'SIGKILL');
}
export const openDatabaseSync = (name: string) => openSqlite(join(PHONE_FOLDER, name), endInTime);

const textsPath = join(PHONE_FOLDER, 'texts.json');
const texts: Record<string, string> = existsSync(textsPath) ? JSON.parse(readFileSync(textsPath, 'utf8')) : {};
const save = () => writeFileSync(textsPath, JSON.stringify(texts));
const asyncStorage = {
  // An absent key gives null, but an empty text comes back as it is.
  getItem: async (key: string) => texts[key] ?? null,
  async setItem(key: string, text: string) {
    texts[key] = text;
    save();
  },
  async removeItem(key: string) {
    delete texts[key];
    save();
  },
};
export default asyncStorage;
/**
 * The methods use `texts` rather than `this`, so they work detached and share entries with the
 * default export.
 */
export const Storage = {
  getItemAsync: asyncStorage.getItem,
  setItemAsync: asyncStorage.setItem,
  removeItemAsync: asyncStorage.removeItem,
};

export const { fetch } = globalThis;
export const randomUUID = () => crypto.randomUUID();
export const Platform = { OS: 'android' };
export const NetInfoStateType = {};
export const addEventListener = () => () => {};
export const applicationId = undefined;
export const nativeApplicationVersion = undefined;
export const getIsoCountryCodeAsync = async () => null;
export const getLocales = () => [{ regionCode: 'FR', languageTag: 'fr-FR' }];
export const getCalendars = () => [{ timeZone: 'UTC' }];
export const CryptoDigestAlgorithm = {};
export const digestStringAsync = () => {};
export const openAuthSessionAsync = () => {};
