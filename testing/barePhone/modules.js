const { existsSync, readFileSync, unlinkSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const { openSqlite } = require('./sqlite');

/** What the platform takes from the phone, under the names of all its modules. What nobody needs here does nothing. */

const { PHONE_FOLDER = '', STATEMENTS = 'Infinity' } = process.env;

let statementsLeft = Number(STATEMENTS);
/** A phone ends an app at any moment, also while it stores something. */
function endInTime() {
  statementsLeft -= 1;
  if (statementsLeft < 0) process.kill(process.pid, 'SIGKILL');
}

const textsPath = join(PHONE_FOLDER, 'texts.json');
const texts = existsSync(textsPath) ? JSON.parse(readFileSync(textsPath, 'utf8')) : {};
const save = () => writeFileSync(textsPath, JSON.stringify(texts));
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
  openDatabaseSync: (name) => openSqlite(join(PHONE_FOLDER, name), endInTime),
  // A phone leaves the journals.
  deleteDatabaseSync: (name) => unlinkSync(join(PHONE_FOLDER, name)),
  fetch,
  Platform: { OS: 'android' },
  applicationId: undefined,
  nativeApplicationVersion: undefined,
};
