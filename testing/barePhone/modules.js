const { existsSync, readFileSync, renameSync, rmSync, unlinkSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const { openSqlite } = require('./sqlite');

/** What the platform takes from the phone, under the names of all its modules. What nobody needs here does nothing. */

const { PHONE_FOLDER = '', STATEMENTS = 'Infinity' } = process.env;

let statementsLeft = Number(STATEMENTS);
/** Whoever uses the phone has filled it with these. */
const photosPath = join(PHONE_FOLDER, 'photos');

/** A phone ends an app at any moment, also while it stores something, and stores nothing once it is full. */
function beforeStatement(source) {
  statementsLeft -= 1;
  if (statementsLeft < 0) process.kill(process.pid, 'SIGKILL');
  if (source === 'COMMIT' && existsSync(photosPath)) throw new Error('database or disk is full');
}

const textsPath = join(PHONE_FOLDER, 'texts.json');
const texts = existsSync(textsPath) ? JSON.parse(readFileSync(textsPath, 'utf8')) : {};
/** In one step: a phone keeps what was there if the app ends meanwhile. */
function save() {
  writeFileSync(`${textsPath}.new`, JSON.stringify(texts));
  renameSync(`${textsPath}.new`, textsPath);
}
const asyncStorage = {
  getItem: async (key) => texts[key] ?? null,
  async setItem(key, text) {
    texts[key] = text;
    save();
  },
  async removeItem(key) {
    delete texts[key];
    save();
  },
};

const nothing = new Proxy(() => nothing, {
  get: (_, name) => (name === Symbol.toPrimitive ? () => '' : nothing),
});

module.exports = {
  __proto__: new Proxy({}, { get: () => nothing }),
  __esModule: true,
  default: asyncStorage,
  Storage: {
    getItemAsync: asyncStorage.getItem,
    setItemAsync: asyncStorage.setItem,
    removeItemAsync: asyncStorage.removeItem,
  },
  openDatabaseSync: (name) => openSqlite(join(PHONE_FOLDER, name), beforeStatement),
  /** A phone leaves the journals. There is room again. */
  deleteDatabaseSync(name) {
    unlinkSync(join(PHONE_FOLDER, name));
    rmSync(photosPath, { force: true });
  },
  fetch,
  Platform: { OS: 'android' },
  applicationId: undefined,
  nativeApplicationVersion: undefined,
};
