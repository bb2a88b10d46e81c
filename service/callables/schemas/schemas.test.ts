/*
 * Runs the schema calls against a real service on a temporary folder and compares their answers
 * with the documents stored afterwards. An owner and a standard member of one pool make the calls,
 * which shows what each role is refused. Starting data is written through the makers, directly
 * into the documents. The pool and the service are shared by all tests, while each test of a form
 * gets a schema of its own.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Caller, signIn } from '../../../testing/caller';
import { typedDocuments } from '../../documents/typedDocuments';
import { column, createMakers, type Makers, type SchemaElement, section, titleColumn } from '../../makers';
import { type Service, startService } from '../../service';

const dataFolder = mkdtempSync(join(tmpdir(), 'schemas-'));
const callers: Record<string, Caller> = {};
let service: Service;
let make: Makers;

/**
 * A name that never signed in yields status 0 instead of an exception, so a misspelt caller fails
 * the status expectation.
 */
const callAs = async (who: string, name: string, payload: unknown) => {
  const answer = await callers[who]?.call(`v69-${name}`, payload);
  return { status: 0, ...answer };
};
const read = (path: string) => service.documents.get(path)?.fields;

beforeAll(async () => {
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  // The makers get the documents rather than a signed-in caller, so set-up needs no rights and no
  // requests.
  make = createMakers(typedDocuments(service.documents));
  make.makePool({ id: 'pool' });
  for (const [id, role] of [
    ['owner', 'owner'],
    ['mason', 'standard'],
  ] as const) {
    make.makeUser({ id, pools: { pool: role } });
    service.identity.createAccount({ userId: id });
    callers[id] = await signIn(service.url, service.identity.createCustomToken(id));
  }
});
afterAll(async () => {
  // The service works in this folder, so it has to be closed before the folder is removed.
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

test('those who run a pool say what its schemas are like, and what each room offers', async () => {
  for (const id of ['a', 'b']) make.makeSchema({ id, poolId: 'pool' });
  make.makeRoom({ id: 'site', poolId: 'pool', memberIds: ['owner', 'mason'] });
  const order = [
    { schemaId: 'b', index: 0 },
    { schemaId: 'a', index: 1 },
    { schemaId: 'pool-rooms', index: 2 },
  ];
  expect(await callAs('mason', 'reorderSchema', order)).toMatchObject({ status: 403 });
  expect(await callAs('owner', 'reorderSchema', order)).toEqual({ status: 200 });
  // The new order swaps a and b. The list may also name pool-rooms, but no index can be read for
  // it at this path afterwards.
  expect(['a', 'b', 'pool-rooms'].map((id) => read(`schemas-projection-48/${id}`)?.index)).toEqual([1, 0, undefined]);

  const hidden = await callAs('owner', 'setSchemaDefaultVisibility', { schemaId: 'a', defaultVisibility: 'hidden' });
  const { updatedAt } = hidden.result as { updatedAt: string };
  expect(read('schemas-projection-48/a')).toMatchObject({
    defaultVisibility: 'hidden',
    updatedAt: new Date(updatedAt),
  });

  // A function, so that each expectation reads the list as the latest call left it.
  const offerOf = () => read('roomSchemaVisibilities-projection-41/site')?.whitelist;
  await callAs('owner', 'hideSchemaForRoom', { roomId: 'site', schemaId: 'a' });
  expect(offerOf()).toEqual(['b']);
  await callAs('owner', 'showSchemaForRoom', { roomId: 'site', schemaId: 'a' });
  // A schema that is shown again goes to the end of the list rather than back to its former place,
  // hence b before a.
  expect(offerOf()).toEqual(['b', 'a']);
  expect(await callAs('owner', 'showSchemaForRoom', { roomId: 'site', schemaId: 'pool-rooms' })).toMatchObject({
    status: 404,
  });
});

describe('a form', () => {
  const condition = {
    type: 'composite',
    operator: 'and',
    conditions: [{ type: 'standalone-record', columnKey: 'wet', predicate: 'isNotEmpty' }],
  } as const;
  const box = { type: 'checkbox' } as const;
  let schemaId = '';
  // The helpers below look at schemaId when they are called, so assigning it anew, here or within
  // a test, points all of them at the new schema.
  beforeEach(() => {
    schemaId = make.makeSchema({
      poolId: 'pool',
      highlightedCheckbox: 'wet',
      elements: [
        titleColumn(),
        section('walls', 'Walls', [
          column('wet', 'Wet', box),
          column('where', 'Where', { type: 'longText' }, { condition }),
        ]),
        column('note', 'Note', { type: 'longText' }),
      ],
    }).id;
  });

  const schema = () => typedDocuments(service.documents).collection('schemas-projection-48').get(schemaId)?.fields;
  /** "title walls(wet where) note" */
  const outline = (element: SchemaElement | undefined = schema()?.rootSection): string => {
    // A column is written as its bare key. A schema that is gone has no root section and gives an
    // empty string.
    if (element?.elementType !== 'section') return element?.key ?? '';
    // Elements are held by key, so their position comes from index and not from the order of the
    // object's entries.
    const inner = Object.values(element.elements).sort((a, b) => a.index - b.index);
    return `${element.key}(${inner.map(outline).join(' ')})`;
  };
  // Makes the call as the owner on the current schema. Where the answer carries updatedAt, the
  // stored schema must bear exactly that time; a refusal has no result and skips this check.
  const change = async (name: string, payload: object) => {
    const answer = await callAs('owner', name, { schemaId, ...payload });
    const { updatedAt } = (answer.result ?? {}) as { updatedAt?: string };
    if (updatedAt) expect(schema()?.updatedAt).toEqual(new Date(updatedAt));
    return answer;
  };

  // The last entry of a row is either the outline afterwards or the code of a refusal. Copies get
  // an underscore after each key and stand right behind their original. A move without afterKey
  // puts the element first in its section. Deleting a key that does not exist is no error and
  // leaves the outline as it was.
  test.each([
    ['duplicateElement', { key: 'walls' }, 'root(title walls(wet where) walls_(wet_ where_) note)'],
    [
      'moveSchemaElement',
      { targetKey: 'note', sectionKey: 'walls', afterKey: 'wet' },
      'root(title walls(wet note where))',
    ],
    ['moveSchemaElement', { targetKey: 'walls', sectionKey: 'root' }, 'root(walls(wet where) title note)'],
    ['moveSchemaElement', { targetKey: 'walls', sectionKey: 'walls' }, 'InsideItself'],
    ['deleteSchemaColumn', { columnKey: 'walls' }, 'root(title note)'],
    ['deleteSchemaColumn', { columnKey: 'title' }, 'NotDeletable'],
    ['deleteSchemaColumn', { columnKey: 'gone' }, 'root(title walls(wet where) note)'],
  ])('after %s of %j is %s', async (name, payload, expected) => {
    const answer = await change(name, payload);
    // The error code wins over the outline, so a row that expects an outline also fails when the
    // call is refused with a code.
    expect(answer.error?.details?.code ?? outline()).toBe(expected);
  });

  test('keeps its conditions and its main checkbox consistent', async () => {
    await change('duplicateElement', { key: 'walls' });
    // The copied condition has to follow the copied column: where_ depends on wet_, not on the
    // original wet.
    expect(JSON.stringify(schema()?.rootSection)).toContain('"columnKey":"wet_"');
    await change('deleteSchemaColumn', { columnKey: 'wet' });
    // The set-up names wet as the highlighted checkbox, so deleting that column must remove the
    // reference too.
    expect(schema()).not.toHaveProperty('highlightedCheckbox');
  });

  test('takes new fields under a name for reports, up to a number', async () => {
    const add = (name: string) =>
      change('addSchemaColumn', { column: { name, index: 1, definition: { type: 'number' }, containerKey: 'walls' } });
    const { columnKey } = (await add('Défaut n°')).result as { columnKey: string };
    // The service chooses the key of the new column. Index 1 places it behind wet, which moves
    // where one place on.
    expect(outline()).toBe(`root(title walls(wet ${columnKey} where) note)`);
    const second = (await add('Défaut n°')).result as { columnKey: string };
    const tree = JSON.stringify(schema()?.rootSection);
    // The report key is derived from the name without accents, capitals and signs. The second
    // field of the same name gets the suffix _2.
    expect(tree).toContain('"reportKey":"defaut_n"');
    expect(tree).toContain('"reportKey":"defaut_n_2"');
    // Only a derived key is made unique by a suffix. One that is asked for and already taken is
    // refused with 409.
    const renamed = await change('editSchemaColumn', {
      columnKey: second.columnKey,
      column: { reportKey: 'defaut_n' },
    });
    expect(renamed).toMatchObject({ status: 409 });

    // The 300 fields are written through the makers, so one duplicate is enough to go past the
    // limit.
    const many = Array.from({ length: 300 }, (_, index) => column(`c${index}`, 'Field', { type: 'number' }));
    schemaId = make.makeSchema({ poolId: 'pool', elements: many }).id;
    const refused = await change('duplicateElement', { key: 'c0' });
    expect(refused.error?.details?.code).toBe('MaxColumnCountExceededError');
  });

  test('is not for everybody to change, and takes its templates along', async () => {
    const name = 'Handover';
    const modifiers = [{ note: { columnType: 'longText', value: 'Keys' } }];
    expect(await callAs('mason', 'addSchemaTemplate', { schemaId, name, modifiers })).toMatchObject({ status: 403 });
    await change('addSchemaTemplate', { name, modifiers });
    const templates = () =>
      typedDocuments(service.documents)
        .collection('schemaTemplates')
        .find({ equal: { poolId: 'pool', schemaId } });
    const id = templates()[0]?.path.split('/')[1];
    // The standard member may not add a template but may render it. The answer has one entry for
    // each set of properties, with the values as they were sent.
    expect((await callAs('mason', 'renderSchemaTemplate', { id })).result).toEqual([
      { schemaId, properties: modifiers[0] },
    ]);
    expect(await callAs('mason', 'deleteSchema', { requestId: 'delete', schemaId })).toMatchObject({ status: 403 });
    await change('deleteSchema', { requestId: 'delete' });
    // Deleting the schema must leave none of its templates behind.
    expect([schema(), templates()]).toEqual([undefined, []]);
  });
});
