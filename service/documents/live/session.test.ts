import { openDatabase } from '../../database';
import { prepareQuery } from '../query';
import { createDocumentStore } from '../store';
import { createModelClient } from '../testing/modelClient';
import { createRandom } from '../testing/random';
import type { Query, ReadAccess, StoredDocument } from '../types';
import { encodeFields } from '../wireValue';
import { createHistory } from './history';
import { createSession } from './session';

const database = 'projects/p/databases/d';
const root = `${database}/documents`;

const field = (fieldPath: string) => ({ field: { fieldPath } });
/** The same queries as a client asks them and as the store does. */
const queries: readonly { readonly asked: object; readonly meant: Omit<Query, 'collection'> }[] = [
  { asked: {}, meant: {} },
  {
    asked: { where: { fieldFilter: { ...field('n'), op: 'GREATER_THAN', value: { integerValue: '5' } } } },
    meant: { where: { kind: 'field', field: ['n'], operator: '>', value: 5 } },
  },
  { asked: { orderBy: [field('n')], limit: 3 }, meant: { orderBy: [{ field: ['n'], descending: false }], limit: 3 } },
  {
    asked: {
      where: { fieldFilter: { ...field('kind'), op: 'EQUAL', value: { integerValue: '1' } } },
      orderBy: [{ ...field('n'), direction: 'DESCENDING' }],
      limit: 2,
    },
    meant: {
      where: { kind: 'field', field: ['kind'], operator: '==', value: 1 },
      orderBy: [{ field: ['n'], descending: true }],
      limit: 2,
    },
  },
];

const seed = Number(process.env.SEED ?? Date.now() % 1_000_000);

test(`a client holds what the queries find, through absences and changes of access (SEED=${seed})`, () => {
  const { below, chance, several } = createRandom(seed);
  const connection = openDatabase(':memory:');
  const documents = createDocumentStore(connection, { things: ['kind n'] });
  let hiddenKind = -1;
  const isReadable = ({ fields }: StoredDocument) => fields.kind !== hiddenKind;
  const access: ReadAccess = {
    mayListen: () => true,
    mayRead: (_, document) => isReadable(document),
    whoseAccessChanged: ({ path }) => (path === 'rights/ana' ? ['ana'] : []),
  };

  const client = createModelClient();
  const startServer = () => {
    const history = createHistory(documents, access);
    return { history, stop: documents.onCommit(history.add) };
  };
  let server = startServer();
  const connect = () => {
    const session = createSession({ documents, access, history: server.history }, { userId: 'ana' });
    const { resumeToken } = client;
    queries.forEach(({ asked }, targetId) => {
      const resume = resumeToken && { resumeToken, expectedCount: client.sizeOf(targetId) };
      const query = { parent: root, structuredQuery: { from: [{ collectionId: 'things' }], ...asked } };
      client.receive(session.answer({ kind: 'listen', targetId, root, target: { targetId, query, ...resume } }));
    });
    return session;
  };
  let session = connect();

  for (let step = 0; step < 1500; step++) {
    connection.transaction(() => {
      several(3, () => {
        const path = `things/${below(12)}`;
        if (chance(0.25)) documents.delete(path);
        else documents.set(path, { n: below(10), kind: below(3) });
      });
      if (chance(0.05)) {
        hiddenKind = below(4);
        documents.set('rights/ana', {});
      }
    });
    if (chance(0.02)) {
      server.stop();
      server = startServer();
      session = connect();
    } else if (chance(0.1)) session = connect();
    else if (chance(0.7)) client.receive(session.update());
    else continue;

    queries.forEach(({ meant }, targetId) => {
      const found = documents.search(prepareQuery({ collection: 'things', ...meant }), isReadable);
      const expected = Object.fromEntries(found.map(({ path, fields }) => [`${root}/${path}`, encodeFields(fields)]));
      expect({ step, targetId, held: client.shows(targetId) }).toEqual({ step, targetId, held: expected });
    });
  }
});
