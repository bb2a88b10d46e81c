/*
 * Exercises the record calls from outside: a real service runs on a temporary folder, signed-in
 * clients send requests, and the results are read straight from the service's documents. The
 * service, its clients, the pool and the form 'visits' are shared by the tests, while rooms and
 * records are made anew, so a test may rely on what its own room contains but not on absolute
 * record numbers. Owner, mason and guest belong to the pool with different roles; the stranger
 * belongs to none. Checking `done` on a record locks its approval section, on which many tests
 * build.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Caller, signIn } from '../../../testing/caller';
import { type CollectionName, idOf, typedDocuments } from '../../documents/typedDocuments';
import { createMakers, everyColumn, type Makers, section } from '../../makers';
import { type Service, startService } from '../../service';

/**
 * The random ending keeps two runs on the same machine apart.
 */
const dataFolder = mkdtempSync(join(tmpdir(), 'records-'));
const callers: Record<string, Caller> = {};
let service: Service;
let make: Makers;
/**
 * Counts across the tests, so no two tasks share an id unless a test sets one itself.
 */
let requests = 0;

/**
 * Looks the documents up on each call, because `service` is not there until `beforeAll` has run.
 */
const collection = <Name extends CollectionName>(name: Name) => typedDocuments(service.documents).collection(name);
/** Does what a client's queue does: every task has an id of its own. */
const call = async (who: string, name: string, payload: object | FormData) => {
  requests += 1;
  // The payload is spread last, so a test can give its own `requestId` to play a repeated request.
  // A form is sent untouched and carries no id.
  const sent = payload instanceof FormData ? payload : { requestId: `request-${requests}`, ...payload };
  const answer = await callers[who]?.call(`v69-${name}`, sent);
  // Status 0 remains when there is no caller of that name, and then no expectation of a real
  // status can pass by accident.
  return { status: 0, ...answer };
};
const recordOf = (id: string) => collection('modularFolders-projection-2n').get(id)?.fields;
/**
 * Leaves out who wrote a value and when, and gives an empty object for a record that is gone.
 */
const valuesOf = (id: string) =>
  Object.fromEntries(Object.entries(recordOf(id)?.properties ?? {}).map(([key, { value }]) => [key, value]));
const historyOf = (id: string) =>
  collection('modularFolderHistory-1n')
    .find({ equal: { modularFolderId: id } })
    .map(({ fields }) => fields)
    .sort((a, b) => a.at.getTime() - b.at.getTime());
const messagesIn = (roomId: string) =>
  collection('messages-projection-2n')
    .find({ equal: { roomId } })
    .map(({ fields }) => fields)
    .sort((a, b) => a.createdAt.getTime() - b.createdAt.getTime());
/**
 * Messages by people are dropped; what remains are the events, in order of time.
 */
const logsIn = (roomId: string) =>
  messagesIn(roomId).flatMap((message) => (message.type === 'log' ? [message.event] : []));

const text = (value: string) => ({ columnType: 'longText', value });
const check = (value: boolean) => ({ columnType: 'checkbox', value });
/**
 * Sends one edition, so the service takes the path on which a deleted record still has its words
 * kept.
 */
const edit = (who: string, folderId: string, values: object) =>
  call(who, 'editModularFolders', { editions: [{ folderId, properties: Object.entries(values) }] });

beforeAll(async () => {
  // Port 0 lets the system pick a free one; the clients learn it from `service.url`.
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  make = createMakers(typedDocuments(service.documents));
  make.makePool({ id: 'pool' });
  const people = { owner: 'owner', mason: 'standard', guest: 'external' } as const;
  for (const [id, role] of Object.entries(people)) make.makeUser({ id, pools: { pool: role } });
  // In no pool, which is what the refusals with 404 at the end need.
  make.makeUser({ id: 'stranger' });
  // These three fields move into the approval section below, so that locking it closes a text, the
  // photos and the files, while fields such as `number` stay open.
  const notes = everyColumn().filter(({ key }) => key === 'longText' || key === 'photos' || key === 'files');
  // Compares keys, since the two lists come from separate calls.
  const elements = everyColumn().filter(({ key }) => !notes.some((note) => note.key === key));
  const [approval] = elements.filter(({ key }) => key === 'approval');
  make.makeSchema({
    id: 'visits',
    poolId: 'pool',
    name: 'Visit',
    highlightedCheckbox: 'done',
    elements: [
      ...elements.filter((element) => element !== approval),
      section('approval', 'Approval', [
        ...Object.values(approval?.elementType === 'section' ? approval.elements : {}),
        ...notes,
      ]),
    ],
  });
  for (const userId of ['owner', 'mason', 'guest', 'stranger']) {
    // The account has to exist before its token can be used to sign in.
    service.identity.createAccount({ userId });
    callers[userId] = await signIn(service.url, service.identity.createCustomToken(userId));
  }
});
// The service is closed before its folder is removed from under it.
afterAll(async () => {
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

/**
 * The stranger is left out on purpose.
 */
const makeRoom = () => make.makeRoom({ poolId: 'pool', memberIds: ['owner', 'mason', 'guest'] }).id;
/**
 * Without a room given, the record gets one of its own. The title is 'Roof' unless the values name
 * another.
 */
const makeRecord = (values = {}, roomId = makeRoom()) =>
  make.makeRecord({ roomId, schemaId: 'visits', values: { title: 'Roof', ...values } }).id;

test('new records are numbered, named, and come first; the same request makes them once', async () => {
  const roomId = makeRoom();
  const old = makeRecord({}, roomId);
  // The id is fixed, because the same object is sent a second time below.
  const request = {
    requestId: 'create',
    roomId,
    schemaId: 'visits',
    folders: [{}, { title: { columnType: 'shortText', value: 'Lift' } }],
  };
  const { result } = await call('mason', 'addModularFolders', request);
  const ids = result as string[];
  // Other tests add to the same form, so the numbers are compared with that of the older record.
  const number = recordOf(old)?.incrementalId ?? 0;
  expect(ids.map((id) => [valuesOf(id).title, recordOf(id)?.incrementalId])).toEqual([
    [`Visit #${number + 1}`, number + 1],
    ['Lift', number + 2],
  ]);
  expect(valuesOf(ids[0] ?? '')).toMatchObject({ createdBy: ['mason'], createdAt: expect.any(Date) });
  // Being equal to its own sorted copy shows that the new records come before the old one. For two
  // new records before one at 0, `findFirstOrder` gives min(0, 2) - 2 = -2.
  const orders = [...ids, old].map((id) => recordOf(id)?.roomSchemaOrder ?? 0);
  expect(orders).toEqual([...orders].sort((a, b) => a - b));
  expect(logsIn(roomId).map(({ type }) => type)).toEqual(['folderCreated', 'folderCreated']);

  const again = await call('mason', 'addModularFolders', request);
  // The refusal carries the first result, so a client that lost the answer still learns the ids.
  expect(again).toMatchObject({ status: 409, error: { details: { code: 'DUPLICATE_REQUEST', result: ids } } });
  // The old record and the two new ones; a repeat that was carried out would make five.
  expect(collection('modularFolders-projection-2n').find({ equal: { roomId } })).toHaveLength(3);
});

test('the conversation tells of a new record by the name that it is given then', async () => {
  const roomId = makeRoom();
  const { result } = await call('mason', 'addModularFolders', {
    requestId: 'name',
    roomId,
    schemaId: 'visits',
    folders: [{}],
  });
  const [id = ''] = result as string[];
  const names = () => logsIn(roomId).map((event) => 'folderName' in event && event.folderName);
  // The second round clears the title, and the line in the conversation keeps the last real name.
  for (const value of ['Roof', '']) await edit('mason', id, { title: { columnType: 'shortText', value } });
  expect(names()).toEqual(['Roof']);
});

test('two people keep what each has written, and the history tells who did what', async () => {
  const id = makeRecord({ longText: 'Dry' });
  // Both edits are under way at once and touch different fields, so neither may overwrite the
  // record as a whole.
  const [{ result }] = await Promise.all([
    edit('mason', id, { longText: text('Wet'), number: { columnType: 'number', value: 3 } }),
    edit('guest', id, { single: { columnType: 'select', value: ['high'] } }),
  ]);
  expect(valuesOf(id)).toMatchObject({ longText: 'Wet', number: 3, single: ['high'] });
  const { updatedAt } = result as { updatedAt: string };
  // Not an exact match, as the guest's edit may have been stored after the mason's.
  expect(recordOf(id)?.updatedAt.getTime()).toBeGreaterThanOrEqual(Date.parse(updatedAt));

  // A field that was only visited is sent as it was.
  await edit('guest', id, { longText: text('Wet'), number: { columnType: 'number', value: null } });
  // Sending 'Wet' again changes nothing, so the mason stays its author, while the `null` for the
  // number counts as erasing it.
  expect(recordOf(id)?.properties.longText?.updatedBy).toBe('mason');
  const entries = historyOf(id).map((entry) => [entry.type, entry.by, 'key' in entry ? entry.key : ''].join(' '));
  // Sorted as text, because the order of the two simultaneous edits is open. There is no entry of
  // the guest for `longText`.
  expect(entries.sort()).toEqual([
    'created user-1 ',
    'propertyChanged mason longText',
    'propertyDefined guest single',
    'propertyDefined mason number',
    'propertyErased guest number',
  ]);
});

test('a locked section keeps its values, and the conversation what came too late for them', async () => {
  const roomId = makeRoom();
  const id = makeRecord({ longText: 'Approved', single: ['high'] }, roomId);
  // One edit both writes the text and locks its section. The text is still taken, since the
  // section was open when the edit arrived.
  await edit('guest', id, { done: check(true), longText: text('Signed off') });
  // Four cases in one edit: a locked field, an open one, a choice that is off the list, and a
  // field that the form doesn't have.
  const late = await edit('mason', id, {
    longText: text('A crack!'),
    number: { columnType: 'number', value: 7 },
    single: { columnType: 'select', value: ['no longer offered'] },
    gone: text('Old field'),
  });
  // Succeeds although three of the values were not stored, as the conversation has them.
  expect(late.status).toBe(200);
  expect(valuesOf(id)).toMatchObject({ longText: 'Signed off', number: 7, single: ['high'] });
  const kept = logsIn(roomId).flatMap((event) => (event.type === 'workflowMessage' ? [event.text] : []));
  // A single message with three lines, in the order the values were sent. The dot doesn't match a
  // line break, so each `\n` has to stand exactly there; the number was stored and is not
  // mentioned.
  expect(kept).toEqual([
    expect.stringMatching(/Notes.*Roof.*closed.*A crack!\n.*Priority.*off the list.*\n.*deleted.*Old field/),
  ]);

  // The mason has no right to reopen the section, so the box stays checked.
  await edit('mason', id, { done: check(false) });
  expect(valuesOf(id).done).toBe(true);
  // Even the owner can't delete the record while a section is locked.
  expect(await call('owner', 'deleteModularFolder', { folderId: id })).toMatchObject({ status: 409 });
  // The owner unlocks and writes in the same edit, and both take effect.
  await edit('owner', id, { done: check(false), longText: text('Reopened') });
  expect(valuesOf(id)).toMatchObject({ done: false, longText: 'Reopened' });
  const changes = historyOf(id).map(({ type }) => type);
  // The mason's attempt to uncheck leaves no trace in the history.
  expect(changes.filter((type) => type.startsWith('section'))).toEqual(['sectionLocked', 'sectionUnlocked']);
  const told = logsIn(roomId).map(({ type }) => type);
  expect(told.filter((type) => type !== 'workflowMessage')).toEqual(['folderCompleted', 'folderUnchecked']);
});

test('of choices, the record keeps what is on the list, and the conversation tells of those taken off it meanwhile', async () => {
  const roomId = makeRoom();
  const id = makeRecord({ multiple: ['hidden', 'low'] }, roomId);
  const choose = (value: string[]) => edit('mason', id, { multiple: { columnType: 'select', value } });
  // Counts from the start of the test, so the third number in each step below is a running total.
  const kept = () => logsIn(roomId).filter(({ type }) => type === 'workflowMessage').length;
  const steps: [chosen: string[], stored: string[], told: number][] = [
    // What was taken off the list before is out of sight, and comes back with the others.
    [['hidden'], ['hidden'], 0],
    [['hidden', 'high', 'gone'], ['hidden', 'high'], 1],
    [['gone'], ['hidden', 'high'], 2],
    [[], [], 2],
  ];
  // The steps build on each other: ['gone'] leaves ['hidden', 'high'] from the step before in
  // place, and the empty choice then clears both without a message.
  for (const [chosen, stored, told] of steps) {
    await choose(chosen);
    expect([valuesOf(id).multiple, kept()]).toEqual([stored, told]);
  }
  // Neither field is on the form. An amount of 0 is a value somebody entered, an empty selection
  // is not.
  await edit('mason', id, {
    oldCost: { columnType: 'currency', value: 0 },
    oldTrades: { columnType: 'select', value: [] },
  });
  // Without the multiline flag the pattern fits a text of one line, so the empty selection must
  // have been left out.
  expect(logsIn(roomId).at(-1)).toMatchObject({ text: expect.stringMatching(/^.*deleted.*0\.00$/) });
});

/**
 * Asks for the places first, sends the bytes there, and returns what the attaching calls expect.
 * Places come back in the order of the names, so the index joins them.
 */
const upload = async (roomId: string, ...filenames: string[]) => {
  const { result } = await call('mason', 'createFolderUploadPaths', { roomId, filenames });
  const targets = result as { storagePath: string; uploadUrl: string }[];
  for (const { uploadUrl } of targets) await fetch(uploadUrl, { method: 'PUT', body: 'content' });
  return targets.map(({ storagePath }, index) => ({ storagePath, filename: filenames[index] }));
};
/**
 * Signatures travel as a form, with the ids as JSON under `data` and the image next to it.
 */
const sign = (folderId: string, content: string) => {
  const form = new FormData();
  form.append('data', JSON.stringify({ folderId, columnKey: 'signature' }));
  form.append('signature.jpg', new Blob([content], { type: 'image/jpeg' }), 'signature.jpg');
  return call('mason', 'addSignatureToModularFolder', form);
};

test('files and signatures come into their columns, or into the conversation when those are locked', async () => {
  const roomId = makeRoom();
  const id = makeRecord({}, roomId);
  const attachments = await upload(roomId, 'a.jpg', 'b.pdf');
  const added = await call('mason', 'addModularFolderAttachments', { folderId: id, columnKey: 'files', attachments });
  const { ids } = added.result as { ids: string[] };
  // The type follows from the kind of file: the jpg is an image, the pdf a document.
  expect(valuesOf(id).files).toMatchObject([
    { id: ids[0], type: 'image' },
    { id: ids[1], type: 'document' },
  ]);
  const place = { coords: { latitude: 45, longitude: 4 } };
  await call('mason', 'updateModularFolderAttachmentGeolocation', {
    folderId: id,
    attachmentId: ids[0],
    geolocation: place,
  });
  await call('mason', 'deleteModularFolderAttachment', { folderId: id, columnKey: 'files', documentId: ids[1] });
  expect(valuesOf(id).files).toMatchObject([{ id: ids[0], geolocation: place }]);
  // The history holds just the file that was removed, not the whole column.
  expect(historyOf(id).at(-1)).toMatchObject({ oldValue: { value: [{ id: ids[1] }] }, newValue: { value: [] } });

  // This call answers one level deeper than the others, inside `response`.
  const { response } = (await sign(id, 'Mason')).result as { response: { updatedAt: string } };
  expect(recordOf(id)?.updatedAt.toISOString()).toBe(response.updatedAt);
  const signature = valuesOf(id).signature;
  expect(signature).toMatchObject({ type: 'image', senderUserId: 'mason' });
  // The answer was lost: the same comes again.
  await sign(id, 'Mason');
  // Compares the whole stored file, so a second copy under another id would fail here.
  expect(valuesOf(id).signature).toEqual(signature);

  // Closes the section with the photos and the signature for what follows.
  await edit('mason', id, { done: check(true) });
  const late = await upload(roomId, 'late.jpg');
  expect(
    await call('mason', 'addModularFolderAttachments', { folderId: id, columnKey: 'photos', attachments: late }),
  ).toMatchObject({ status: 200 });
  await sign(id, 'Too late');
  // What was there before the lock is unchanged by the late photo and the second signature.
  expect(valuesOf(id)).toMatchObject({ signature, files: [{ id: ids[0] }] });
  // What the record could not take has become ordinary messages with attachments.
  const sent = messagesIn(roomId).flatMap((message) => ('attachment' in message ? [message.attachment] : []));
  expect(sent.map(({ original }) => original.filename).sort()).toEqual(['late.jpg', 'signature.jpg']);
});

test('a record keeps the photo of a message that is removed later', async () => {
  const roomId = makeRoom();
  const [content] = await upload(roomId, 'wall.jpg');
  await call('mason', 'addFileMessageAtomically', { roomId, content: { ...content, optimisticId: 'wall' } });
  // The call that adds the message isn't asked for an id; the room is new, so its one image is the
  // right message.
  const [message] = collection('messages-projection-2n').find({ equal: { roomId, type: 'image' } });
  const messageId = message ? idOf(message) : '';
  // One id exists and one doesn't, which makes the rate 'partial'.
  const messageIds = [messageId, 'gone'];
  const { result } = await call('mason', 'addModularFolder', { roomId, schemaId: 'visits', messageIds });
  const { folderId } = result as { folderId: string };
  expect(result).toEqual({ folderId, successRate: 'partial' });
  // Read anew at each use, since the flag is checked before and after the deletion.
  const flagged = () => collection('messages-projection-2n').get(messageId)?.fields;
  expect(flagged()).toMatchObject({
    modularObjects: { visits: { isFlagged: true, modularFolders: { [folderId]: true } } },
  });

  await call('mason', 'removeMessage', { messageId });
  const photos = recordOf(folderId)?.properties.photos;
  // Narrows the type of the property, and gives no photo if the column is missing or of another
  // type.
  const [photo] = (photos?.columnType === 'attachment' && photos.value) || [];
  // The address still answers after the message's removal because the record was given a copy of
  // the file.
  expect((await fetch(photo?.original.downloadUrl ?? '')).status).toBe(200);
  // The owner does this, as a mason is refused.
  await call('owner', 'deleteModularFolder', { folderId });
  expect(recordOf(folderId)).toBeUndefined();
  expect(historyOf(folderId)).toEqual([]);
  // The removed message is still stored, so its flag can be seen to fall with its only record.
  expect(flagged()).toMatchObject({ modularObjects: { visits: { isFlagged: false } } });
  expect(logsIn(roomId)).toMatchObject([{ type: 'folderCreated', relatedRessourceDeleted: true }]);
});

test('a record takes the words and the place of messages, once, oldest first and behind what it says already', async () => {
  const roomId = makeRoom();
  const folderId = makeRecord({ longText: 'Wet' }, roomId);
  const at = { coords: { latitude: 48, longitude: 2 } };
  // The last one is a place without coordinates, from which a record has nothing to take.
  const [first, place, second, elsewhere] = make.makeMessages(roomId, [
    { text: 'Crack' },
    { type: 'geolocation', geolocation: at },
    { text: 'Mould' },
    { type: 'geolocation' },
  ]);
  const attach = async (...messages: ({ id: string } | undefined)[]) => {
    const messageIds = messages.map((message) => message?.id);
    const answer = await call('mason', 'addModularFolderAttachmentsFromMessages', { roomId, folderId, messageIds });
    return answer.result;
  };
  // The second round sends the same messages again: the text must not grow, and the rate is
  // 'total' all the same.
  for (let time = 0; time < 2; time += 1) {
    // Passed in the wrong order on purpose; 'Crack' still ends up before 'Mould', and both behind
    // 'Wet'.
    expect(await attach(second, place, first)).toMatchObject({ successRate: 'total' });
    expect(valuesOf(folderId)).toMatchObject({ longText: 'Wet\nCrack\nMould', place: at });
  }
  expect(await attach(elsewhere)).toMatchObject({ successRate: 'none' });
  await edit('mason', folderId, { done: check(true) });
  const late = make.makeMessage({ roomId, text: 'Late' });
  // The text column is locked now, so the words find no place.
  expect(await attach(late)).toMatchObject({ successRate: 'none' });
});

// Both ways of losing a record are put through the same steps: deleting it alone, and deleting its
// form. The pattern for the form doesn't ask for the field's name.
test.each([
  ['record', 'deleteModularFolder', /Notes.*Visit #.*was deleted.*An hour of work/],
  ['form', 'deleteSchema', /Visit #.*An hour of work/],
])('a conversation keeps what was written and photographed after the %s was deleted', async (what, remove, words) => {
  const roomId = makeRoom();
  // A form of its own, since one of the two cases deletes it and the other tests still need
  // 'visits'.
  const schemaId = make.makeSchema({ poolId: 'pool', name: 'Visit', elements: everyColumn() }).id;
  const { result } = await call('mason', 'addModularFolders', { roomId, schemaId, folders: [{}] });
  const [folderId = ''] = result as string[];
  const attachments = await upload(roomId, 'late.jpg');
  // Both ids are sent, so the same payload serves either call.
  expect(await call('owner', remove, { folderId, schemaId })).toMatchObject({ status: 200 });

  // The answers get lost, so each comes twice.
  const editions = [{ folderId, properties: [['longText', text('An hour of work')]] }];
  // Words and photo keep their request ids in the second round, as when a client tries again.
  // Being refused with 404 both times shows that the first refusal isn't turned into a duplicate.
  for (let time = 0; time < 2; time += 1) {
    const answers = [
      await call('mason', 'editModularFolders', { requestId: `words without ${what}`, editions }),
      await call('mason', 'addModularFolderAttachments', { requestId: `photo without ${what}`, folderId, attachments }),
      await sign(folderId, 'Late'),
    ];
    expect(answers).toMatchObject(answers.map(() => ({ status: 404, error: { details: { code: 'NotFound' } } })));
  }
  // The record may be gone altogether or still be stored; in neither case may it hold the late
  // text.
  expect(recordOf(folderId)?.properties ?? {}).not.toHaveProperty('longText');
  // None leads to the record any more.
  const kept = logsIn(roomId).flatMap((event) =>
    event.type === 'workflowMessage' && event.relatedRessourceDeleted ? [event.text] : [],
  );
  // Three lines after two rounds: a repeat must not tell the same thing twice.
  expect(kept).toEqual([words, /late.jpg/, /signature.jpg/].map(expect.stringMatching));
  // The photo and the signature, once each.
  expect(messagesIn(roomId).filter(({ type }) => type === 'image')).toHaveLength(2);

  // Of several editions each is sent again by itself, so nothing of them is done now.
  const other = makeRecord({}, roomId);
  // The record that still exists comes first, so its edit has been reached by the time the second
  // one is refused.
  const both = [other, folderId].map((id) => ({ folderId: id, properties: [['longText', text('Both')]] }));
  expect(await call('mason', 'editModularFolders', { editions: both })).toMatchObject({ status: 404 });
  // An edit made before the refusal has to be undone with it. Otherwise the phone, sending each
  // again, would find half of the work done.
  expect(valuesOf(other)).not.toHaveProperty('longText');
  expect(JSON.stringify(logsIn(roomId))).not.toContain('Both');
});

test('records are copied, renamed and put into order', async () => {
  const roomId = makeRoom();
  // Made one after the other, and expected to stand in that order.
  const [first, second, third] = ['A', 'B', 'C'].map((title) => makeRecord({ title, number: 5 }, roomId));
  const copy = String((await call('mason', 'duplicateModularFolder', { folderId: first })).result);
  expect(valuesOf(copy)).toMatchObject({ title: 'Copy - A', number: 5, createdBy: ['mason'] });
  const order = () =>
    collection('modularFolders-projection-2n')
      .find({ equal: { roomId } })
      .sort((a, b) => a.fields.roomSchemaOrder - b.fields.roomSchemaOrder)
      .map(idOf);
  expect(order()).toEqual([copy, first, second, third]);
  await call('mason', 'reorderModularFolder', { roomId, folderId: copy, afterId: second });
  expect(order()).toEqual([first, second, copy, third]);
  // No `afterId`, so the record goes to the top.
  await call('mason', 'reorderModularFolder', { roomId, folderId: third });
  expect(order()).toEqual([third, first, second, copy]);
  // A phone that has moved another record meanwhile shows it by the numbers that it knows.
  const before = recordOf(copy)?.roomSchemaOrder;
  await call('mason', 'reorderModularFolder', { roomId, folderId: first, afterId: second });
  // The move takes a number between its two neighbours, and the record behind them is not written.
  expect(recordOf(copy)?.roomSchemaOrder).toBe(before);
  expect(order()).toEqual([third, second, first, copy]);
  // However often: between two numbers there is room for some fifty moves.
  for (let times = 0; times < 60; times += 1) {
    // Each round puts the third record between the first two, which halves the gap. Once the
    // middle rounds to one of its neighbours, `findBetween` gives nothing and the records are
    // numbered from 0 again; the order must survive that too.
    const [top = '', next, moved] = order();
    await call('mason', 'reorderModularFolder', { roomId, folderId: moved, afterId: top });
    expect(order().slice(0, 3)).toEqual([top, moved, next]);
  }
});

test('a field takes everybody of a large workspace', async () => {
  // Large enough to meet any limit on the length of a list or the size of a request that is set
  // too low.
  const value = Array.from({ length: 5000 }, (_, index) => `colleague-${index}`);
  const folderId = makeRecord();
  expect(await edit('mason', folderId, { users: { columnType: 'user', value } })).toMatchObject({ status: 200 });
  expect(valuesOf(folderId).users).toEqual(value);
});

test('all records of a form are named by their numbers, those in rooms of others too, while others are served', async () => {
  const roomId = makeRoom();
  // The owner who renames is not a member of this room; the right to edit the form is enough.
  const { id: others } = make.makeRoom({ poolId: 'pool', memberIds: ['mason'] });
  // Odd ones go into the shared room, even ones into the other.
  const ids = Array.from({ length: 300 }, (_, index) => makeRecord({}, index % 2 ? roomId : others));
  const rename = () => call('owner', 'autoRenameModularFolders', { poolId: 'pool', schemaId: 'visits', prefix: 'V-' });
  const answered: string[] = [];
  // Not awaited yet, so that the next call is sent while the renaming is under way.
  const renaming = rename().then(() => answered.push('owner'));
  await call('mason', 'identifyUser', {}).then(() => answered.push('mason'));
  await renaming;
  // With 300 records or more there are at least 300 / 25 = 12 parts, and the mason is answered
  // between them instead of after the last.
  expect(answered).toEqual(['mason', 'owner']);
  // The expected names are built from the stored numbers, as other tests have used up the lower
  // ones.
  expect(ids.map((id) => valuesOf(id).title)).toEqual(ids.map((id) => `V-${recordOf(id)?.incrementalId}`));

  // The phone waits until some record is as recent as the answer, also when all were named so before.
  const { updatedAt } = (await rename()).result as { updatedAt: string };
  // In the second run the names are right already, and the last record is written regardless.
  // Without that no record would reach the time in the answer.
  expect(ids.filter((id) => Number(recordOf(id)?.updatedAt) >= Date.parse(updatedAt))).not.toEqual([]);
});

// Somebody outside gets 404, as if the record didn't exist, whereas a member without the right
// gets 403. The first case opens no record at all and so succeeds.
test.each([
  ['stranger', 'editModularFolders', { editions: [] }, 200],
  ['stranger', 'duplicateModularFolder', {}, 404],
  ['stranger', 'deleteModularFolder', {}, 404],
  ['mason', 'deleteModularFolder', {}, 403],
  ['mason', 'autoRenameModularFolders', { poolId: 'pool', schemaId: 'visits', prefix: '' }, 403],
  ['stranger', 'addModularFolders', { schemaId: 'visits', folders: [{}] }, 404],
  ['owner', 'addModularFolders', { schemaId: 'pool-rooms', folders: [{}] }, 404],
])('%s asks for %s with %j', async (who, name, payload, status) => {
  const roomId = makeRoom();
  // The row's payload is spread last and can replace the room or the record made here.
  expect(await call(who, name, { roomId, folderId: makeRecord({}, roomId), ...payload })).toMatchObject({ status });
});
