/*
 * Runs the report calls against one real service on a free loopback port, with its data in a
 * temporary folder. The setup signs in two users and makes a schema, four templates, a room and a
 * filled record; tests then call by name, download what the answer points to and search the
 * unpacked text and pictures. Service, makers, callers and that record are shared, so what one
 * test leaves behind, the next ones find. Order matters: the mail test expects a list with exactly
 * one mail, so it has to run before others that send any, and the last test replaces the service
 * itself.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Document, Packer, Paragraph, TextRun } from 'docx';
import { strFromU8, unzipSync } from 'fflate';
import sharp from 'sharp';
import writeFile from 'write-excel-file/node';
import { type Caller, signIn } from '../../../testing/caller';
import { eventually } from '../../../testing/eventually';
import { typedDocuments } from '../../documents/typedDocuments';
import { column, createMakers, everyColumn, type Makers } from '../../makers';
import { type Service, startService } from '../../service';

/**
 * Outlives a single service: the restart test starts a second one on the same folder and expects
 * the promised mails from it.
 */
const dataFolder = mkdtempSync(join(tmpdir(), 'reports-'));
const callers: Record<string, Caller> = {};
/**
 * Assigned again by the restart test, so helpers read it when they are called and must not keep a
 * copy.
 */
let service: Service;
let make: Makers;
let folderId = '';

const call = async (who: string, name: string, payload: object) => {
  const answer = await callers[who]?.call(`v69-${name}`, payload);
  // The status 0 stays only if there is no caller of that name, so a mistyped name fails on an
  // expected status instead of throwing here.
  return { status: 0, ...answer };
};
const download = async (url = '') => new Uint8Array(await (await fetch(url)).arrayBuffer());
type File = { filename: string; downloadUrl: string };

/** The words of an office document, part after part, and the names of its pictures. */
function look(content: Uint8Array) {
  // Office documents are zip archives of XML parts. Entities are left as they stand in the XML,
  // which is why the tests look for "&amp;" and "&lt;" rather than for the bare signs.
  const entries = Object.entries(unzipSync(content));
  const texts = entries.filter(([name]) => /(document|sharedStrings|sheet\d+)\.xml$/.test(name));
  // The end of a paragraph becomes a space, while other tags vanish without a trace. Words that
  // Word has cut into several runs therefore join again, and separate paragraphs don't stick
  // together.
  const text = texts
    .map(([, xml]) =>
      strFromU8(xml)
        .replace(/<\/w:p>/g, ' ')
        .replace(/<[^>]+>/g, ''),
    )
    .join(' ');
  // Only JPEG names count, though the picture of the setup is a PNG: reports are expected to carry
  // it converted.
  return { text, pictures: entries.map(([name]) => name).filter((name) => /media\/.+\.jpe?g$/.test(name)) };
}

beforeAll(async () => {
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  make = createMakers(typedDocuments(service.documents));
  make.makePool({ id: 'pool' });
  make.makeUser({ id: 'owner', username: 'Olga Moreau', pools: { pool: 'owner' } });
  make.makeUser({ id: 'guest', pools: { pool: 'external' } });
  // Each user needs an account before a token can be exchanged for a signed-in caller.
  for (const userId of ['owner', 'guest']) {
    service.identity.createAccount({ userId });
    callers[userId] = await signIn(service.url, service.identity.createCustomToken(userId));
  }
  // Holds only for records whose "single" is "low". The shared record has "high", so its value for
  // "hidden" is stored but must not show up in a report.
  const condition = {
    type: 'composite',
    operator: 'and',
    conditions: [
      { type: 'couple-record', columnKey: 'single', predicate: 'is', value: { columnType: 'select', value: ['low'] } },
    ],
  } as const;
  const hidden = column('hidden', 'Only if low', { type: 'shortText' }, { condition });
  make.makeSchema({ id: 'visits', poolId: 'pool', name: 'Visit', elements: [...everyColumn(), hidden] });
  // Template ids double as formats: "docx" and "xlsx" are for the records of "visits", "room-docx"
  // and "room-xlsx" for rooms. The first test relies on this when it uses the id as the file
  // extension.
  for (const format of ['docx', 'xlsx'] as const) {
    make.makeReportTemplate({ id: format, poolId: 'pool', schemaId: 'visits', format });
    make.makeReportTemplate({ id: `room-${format}`, poolId: 'pool', schemaId: 'pool-rooms', format });
  }
  // The guest belongs to the pool but not to this room, which the test on what nobody sees depends
  // on.
  make.makeRoom({ id: 'site', poolId: 'pool', title: 'Site', memberIds: ['owner'] });

  const picture = await sharp({ create: { width: 30, height: 20, channels: 3, background: 'red' } })
    .png()
    .toBuffer();
  await service.files.write('photo.png', picture);
  // The only attachment whose file really exists in storage. It is used both as a photo and as the
  // signature, while the second photo is made without this file.
  const original = { filename: 'photo.png', downloadUrl: service.files.downloadUrl('photo.png') };
  const image = make.makeAttachment('image', { original, caption: [{ type: 'text', content: 'Left of the door' }] });
  // The values are picked for their edge cases. 23:30 UTC on 2 March must be written as 00:30 on 3
  // March, the unknown option "gone" must drop out of "Low, High", and the vertical tab in the
  // long text is a character that XML 1.0 does not allow.
  folderId = make.makeRecord({
    roomId: 'site',
    schemaId: 'visits',
    createdBy: 'owner',
    createdAt: new Date('2026-03-02T23:30:00Z'),
    values: {
      title: 'Roof & <gutter>',
      number: 12.5,
      currency: 1200,
      date: new Date('2026-03-02T23:30:00Z'),
      place: { coords: { latitude: 48.8584, longitude: 2.2945 } },
      longText: 'First line\nSecond\u000b line',
      single: ['high'],
      multiple: ['low', 'gone', 'high'],
      users: ['owner'],
      photos: [image, make.makeAttachment('image')],
      files: [make.makeAttachment('document')],
      done: true,
      signature: image,
      hidden: 'Out of sight',
    },
  }).id;
});
// The service is closed first, so that nothing still writes to the folder while it is removed.
afterAll(async () => {
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

/**
 * What both formats must contain, in the escaped form that look() returns. Numbers and dates are
 * left to the table below, as the formats differ there.
 */
const said = [
  'Roof &amp; &lt;gutter&gt;',
  'Olga Moreau',
  'Low, High',
  'First line',
  '48.85840',
  'Left of the door',
  'plan.pdf',
  'Locked by Olga',
];

// Word gets numbers as people read them, "12.5 m²" and "€1,200.00", whereas a sheet keeps the bare
// 12.5 and 1200.
test.each([
  ['docx', [...said, '12.5 m²', '€1,200.00', '3 Mar 2026, 00:30']],
  ['xlsx', [...said, '12.5', '1200']],
] as const)('a record is written as %s with all its answers and pictures', async (templateId, texts) => {
  const { result } = await call('owner', 'generateModularFolderReport', { folderId, templateId });
  const { filename, downloadUrl } = result as File;
  // The angle brackets of the title are gone from the filename, but the ampersand stays.
  expect(filename).toBe(`Roof & gutter.${templateId}`);
  const { text, pictures } = look(await download(downloadUrl));
  for (const expected of texts) expect(text).toContain(expected);
  // Neither the value of the hidden field nor its name may appear, so an empty line with the label
  // would fail as well.
  expect(text).not.toMatch(/Out of sight|Only if low/);
  expect(text).not.toContain('\u000b');
  expect(pictures.length).toBeGreaterThan(0);
});

test('the same as PDF', async () => {
  const { result } = await call('owner', 'generateModularFolderPDFReport', { folderId, templateId: 'docx' });
  const { filename, downloadUrl } = result as File;
  expect(filename).toBe('Roof & gutter.pdf');
  // Latin-1 turns each byte into one character, so binary content can be searched with a regular
  // expression without loss.
  const content = Buffer.from(await download(downloadUrl)).toString('latin1');
  expect(content).toMatch(/^%PDF-/);
  // Two images: the photo and the signature. The attachment without a stored file adds none.
  expect(content.match(/\/Subtype \/Image/g)).toHaveLength(2);
});

describe('a template of their own', () => {
  // Goes the way an app does: ask for an upload address, put the file there, then register its
  // storage path as a template. The answer of the last step is returned whole, so that tests can
  // check refusals too.
  const send = async (filename: string, content: Uint8Array, forceAdd = false) => {
    const { result } = await call('owner', 'generateReportTemplateUploadPath', { poolId: 'pool', filename });
    const { storagePath, uploadUrl } = result as { storagePath: string; uploadUrl: string };
    await fetch(uploadUrl, { method: 'PUT', body: new Uint8Array(content) });
    return call('owner', 'addReportTemplate', {
      poolId: 'pool',
      schemaId: 'visits',
      name: filename,
      storagePath,
      forceAdd,
    });
  };
  const fill = async (name: string) => {
    // The answer to addReportTemplate carries no id, so the template is looked up by its name
    // among the stored ones. Names must therefore differ between the tests.
    const templates = typedDocuments(service.documents).collection('reportTemplates-projection-36');
    const template = templates
      .find({ equal: { schemaId: 'visits' } })
      .find(({ fields }) => 'name' in fields && fields.name === name);
    // A document's path is its collection and its id with a slash between them, so the second part
    // is the id.
    const templateId = template?.path.split('/')[1];
    const { result } = await call('owner', 'generateModularFolderReport', { folderId, templateId });
    return look(await download((result as File).downloadUrl));
  };
  // Each piece becomes a run of its own within one paragraph. Passing "{{ti" and "tle}}" thus
  // yields a tag that is cut in two in the XML.
  const writeWord = (...pieces: string[]) =>
    Packer.toBuffer(
      new Document({
        sections: [{ children: [new Paragraph({ children: pieces.map((text) => new TextRun(text)) })] }],
      }),
    );

  test('is filled by its tags, however the program has cut them up', async () => {
    // The tag "hidden" counts as known, since the schema has such a field, so no unknown tags are
    // reported. That its value stays out is decided when the template is filled.
    expect((await send('letter.docx', await writeWord('About {{ti', 'tle}}: {{ photos }}{{hidden}}'))).result).toEqual({
      success: true,
    });
    const letter = await fill('letter.docx');
    expect(letter.text).toMatch(/About Roof &amp; &lt;gutter&gt;:.*Left of the door/);
    expect(letter.text).not.toContain('Out of sight');
    // The field holds two attachments, but only one has a picture to show.
    expect(letter.pictures).toHaveLength(1);

    const sheet = await writeFile([['{{currency}}', 'For {{title}}']]).toBuffer();
    expect((await send('sheet.xlsx', sheet)).result).toEqual({ success: true });
    // Strings and numbers of a sheet can lie in different parts of the archive, and the order of
    // the parts is not fixed, so either may come first. The s flag lets the dot run across line
    // breaks.
    expect((await fill('sheet.xlsx')).text).toMatch(/For Roof &amp; &lt;gutter&gt;.*1200|1200.*For Roof/s);
  });

  test('is refused for tags that no field has, unless somebody insists', async () => {
    const content = await writeWord('{{title}} {{colour}}');
    // The refused file leaves no template behind, so the second attempt under the same name is the
    // one that fill() finds.
    expect((await send('odd.docx', content)).result).toEqual({ success: false, unknownTags: ['colour'] });
    expect((await send('odd.docx', content, true)).result).toEqual({ success: true, unknownTags: ['colour'] });
    // The unknown tag is replaced by nothing: after the title only spaces may follow up to the
    // end.
    expect((await fill('odd.docx')).text).toMatch(/gutter&gt; *$/);
    // The extension is right but the content is no archive, so the refusal comes from reading the
    // file and not from its name.
    expect(await send('none.docx', Buffer.from('no document'))).toMatchObject({ status: 415 });
  });
});

test('the records of a schema come as one table, and those of a room by mail', async () => {
  make.makeRecord({ roomId: 'site', schemaId: 'visits', values: { title: 'Cellar', single: ['low'] } });
  // The same condition that shows the hidden field serves here as a filter: "Cellar" has "low" and
  // stays, the shared record has "high" and drops out.
  const conditions = [
    { type: 'couple-record', columnKey: 'single', predicate: 'is', value: { columnType: 'select', value: ['low'] } },
  ];
  const filters = { type: 'composite', operator: 'and', conditions };
  const table = await call('owner', 'exportXlsFromModularFolders', { schemaId: 'visits', filters });
  const { text } = look(await download((table.result as File).downloadUrl));
  expect(text).toContain('Cellar');
  expect(text).not.toContain('Roof');

  const wanted = {
    roomId: 'site',
    schemaId: 'visits',
    templateId: 'docx',
    asPdf: true,
    destinationEmail: 'olga@example.org',
  };
  // The 1500 ids without a record must be passed over silently, and the record that is named twice
  // must come twice. Its second file gets " (2)", as two equal names in one archive would clash.
  const deletedIds = Array.from({ length: 1500 }, (_, index) => `deleted-${index}`);
  const modularFolderIds = [folderId, ...deletedIds, folderId];
  // The answer has no result, only a status: the files are written afterwards, which is why the
  // mail is waited for.
  expect(
    await call('owner', 'bulkExportModularFoldersInRoom', { ...wanted, requestId: 'mail', modularFolderIds }),
  ).toEqual({
    status: 200,
  });
  await eventually(() => expect(service.outside.list('mail')).toHaveLength(1), 20_000);
  const [mail] = service.outside.list('mail');
  const link = mail && 'link' in mail ? mail.link : undefined;
  expect(Object.keys(unzipSync(await download(link)))).toEqual(['Roof & gutter.pdf', 'Roof & gutter (2).pdf']);
});

test('a room is reported with its records and messages', async () => {
  make.makeMessage({ roomId: 'site', senderId: 'owner', text: 'Crane at eight' });
  // Messages without words of their own are expected as "Voice message" and "Video", and a place
  // as its coordinates with five decimals, so 50.79 becomes "50.79000".
  make.makeMessage({ roomId: 'site', senderId: 'owner', type: 'audio' });
  const filename = 'cc3c9513-bc21-4aa5-a3e0-0083e66e52f4.mp4';
  const original = { filename, downloadUrl: 'http://127.0.0.1/files/film' };
  make.makeMessage({ roomId: 'site', senderId: 'owner', type: 'video', attachment: { original } });
  const geolocation = { coords: { latitude: 50.79, longitude: 3.26 } };
  make.makeMessage({ roomId: 'site', senderId: 'owner', type: 'geolocation', geolocation });
  const filters = { includeDocuments: true, includeMessages: true };
  const { result } = await call('owner', 'generateRoomReport', { roomId: 'site', templateId: 'room-docx', filters });
  const { text } = look(await download((result as File).downloadUrl));
  const spoken = ['Crane at eight', 'Voice message', 'Video', '50.79000, 3.26000'];
  for (const expected of ['Site', 'First line', ...spoken, 'Members Olga Moreau']) expect(text).toContain(expected);
});

test('a report on a month has what was made or filled in then, though it was changed since', async () => {
  const { id: roomId } = make.makeRoom({ poolId: 'pool', memberIds: ['owner'] });
  const at = (day: string) => new Date(`2026-${day}T10:00:00Z`);
  const makeVisit = (title: string, createdAt: Date) =>
    make.makeRecord({ roomId, schemaId: 'visits', values: { title }, createdAt }).id;
  // Cellar was made in March, Attic in February but filled in on 20 March, and Garden in April. So
  // the first two belong to the report on March.
  const cellar = makeVisit('Cellar', at('03-12'));
  const attic = makeVisit('Attic', at('02-12'));
  makeVisit('Garden', at('04-02'));
  make.editRecord({ id: attic, values: { longText: 'Dry' }, at: at('03-20') });
  // Edits after the month must not push the two out, so the time of the latest change alone cannot
  // decide.
  for (const id of [cellar, attic]) make.editRecord({ id, values: { number: 2 }, at: at('04-03') });

  const dateRange = { from: '2026-03-01T00:00:00.000Z', until: '2026-03-31T23:59:59.999Z' };
  const filters = { includeDocuments: false, includeMessages: false, dateRange };
  const { result } = await call('owner', 'generateRoomReport', { roomId, templateId: 'room-docx', filters });
  const { text } = look(await download((result as File).downloadUrl));
  // Comparing the list of matches also fixes that each title stands there once and that Cellar
  // comes before Attic.
  expect(text.match(/Cellar|Attic|Garden/g)).toEqual(['Cellar', 'Attic']);
});

test('an answer stands below what it answers, of which nothing from elsewhere or removed is told', async () => {
  const { id: roomId } = make.makeRoom({ poolId: 'pool', memberIds: ['owner'] });
  const { id: elsewhere } = make.makeRoom({ poolId: 'pool', memberIds: ['guest'] });
  // What is passed as "more" wins over the defaults, which is how one message below ends up in the
  // other room.
  const say = (text: string, more?: object) => make.makeMessage({ roomId, senderId: 'owner', text, ...more }).id;
  const asked = say('Which mortar goes where?');
  const photo = make.makeMessage({ roomId, senderId: 'owner', type: 'image' }).id;
  const removed = say('Wrong wall', { deletedAt: new Date() });
  const secret = say('The price is a secret', { roomId: elsewhere });
  // Four answers, each to another kind of message: one with words, a photo without any, a removed
  // one and one from a room that the owner is not in.
  for (const [answerTo, text] of Object.entries({
    [asked]: 'Lime',
    [photo]: 'Nice',
    [removed]: 'Oh',
    [secret]: 'So',
  })) {
    say(text, { answerTo });
  }
  const filters = { includeDocuments: false, includeMessages: true };
  for (const format of ['docx', 'xlsx']) {
    const { result } = await call('owner', 'generateRoomReport', { roomId, templateId: `room-${format}`, filters });
    const { text } = look(await download((result as File).downloadUrl));
    for (const quote of ['Which mortar goes where?', 'Photo', 'This message has been deleted.']) {
      // The formats part author and quote differently, so the colon between them is optional.
      expect(text).toMatch(new RegExp(`Olga Moreau(: )?${quote}`));
    }
    expect(text).not.toMatch(/Wrong wall|secret/);
  }
});

test('a long conversation is reported whole and in its order', async () => {
  const { id: roomId } = make.makeRoom({ poolId: 'pool', memberIds: ['owner'] });
  const lines = Array.from({ length: 1100 }, (_, at) => `Line ${at}.`);
  make.makeMessages(
    roomId,
    lines.map((text) => ({ text })),
  );
  const filters = { includeDocuments: false, includeMessages: true };
  const { result } = await call('owner', 'generateRoomReport', { roomId, templateId: 'room-docx', filters });
  expect(look(await download((result as File).downloadUrl)).text.match(/Line \d+\./g)).toEqual(lines);
});

test('of thousands of records that were chosen, a room is reported with those that are left', async () => {
  const goneIds = Array.from({ length: 5000 }, (_, index) => `gone-${index}`);
  const reportOn = async (folderIds: string[]) => {
    const filters = { includeDocuments: false, includeMessages: false, folderIds };
    const { result } = await call('owner', 'generateRoomReport', { roomId: 'site', templateId: 'room-docx', filters });
    return look(await download((result as File).downloadUrl)).text;
  };
  // When none of the chosen records is left, the report must hold no record at all, rather than
  // fall back to those of the whole room.
  expect(await reportOn(goneIds)).not.toContain('First line');
  // The one existing id stands behind 5000 others, so a list that is cut short would lose it.
  expect(await reportOn([...goneIds, folderId])).toContain('First line');
});

test('whoever chooses a stranger by their id learns no name', async () => {
  make.makeUser({ id: 'stranger', username: 'Rita Rossi' });
  const { id: roomId } = make.makeRoom({ poolId: 'pool', memberIds: ['owner'] });
  // The stranger belongs to no pool. Storing their id is accepted with status 200, so it is the
  // report that has to leave the name out.
  const properties = { responsible: { columnType: 'user', value: ['stranger', 'owner'] } };
  expect(await call('owner', 'editRoomRecord', { roomId, properties })).toMatchObject({ status: 200 });
  const filters = { includeDocuments: false, includeMessages: false };
  const { result } = await call('owner', 'generateRoomReport', { roomId, templateId: 'room-docx', filters });
  const { text } = look(await download((result as File).downloadUrl));
  expect([text.includes('Olga Moreau'), text.includes('Rita Rossi')]).toEqual([true, false]);
});

test('a report on a room that is asked for again for want of an answer is mailed once', async () => {
  const filters = { includeDocuments: false, includeMessages: false };
  const order = { requestId: 'lost', roomId: 'site', templateId: 'room-docx', filters, email: 'olga@example.org' };
  const before = service.outside.list('mail').length;
  const answers = await Promise.all([order, order].map((payload) => call('owner', 'sendRoomReport', payload)));
  // Both requests run at once and either may win, hence the sorting before the comparison.
  expect(answers.map(({ status }) => status).sort()).toEqual([200, 409]);
  // Read without waiting: the mail has to be listed by the time the calls are answered.
  expect(service.outside.list('mail')).toHaveLength(before + 1);
  // Older apps don't tell their requests apart.
  const { requestId: _, ...olderOrder } = order;
  for (const payload of [olderOrder, olderOrder]) await call('owner', 'sendRoomReport', payload);
  // Without an id each request counts as a new one, so the two add two mails to the first: before
  // + 1 + 2.
  expect(service.outside.list('mail')).toHaveLength(before + 3);
});

test('nobody reports on what they do not see', async () => {
  const filters = { includeDocuments: true, includeMessages: true };
  for (const [name, payload] of [
    ['generateModularFolderReport', { folderId, templateId: 'docx' }],
    ['generateRoomReport', { roomId: 'site', templateId: 'room-docx', filters }],
  ] as const) {
    // The status is 404 and not 403, so the answer doesn't tell the guest that the record or room
    // exists.
    expect(await call('guest', name, payload)).toMatchObject({ status: 404 });
  }
});

test('whoever is taken out of the workspace meanwhile gets no report', async () => {
  const members = typedDocuments(service.documents).collection('poolMemberPreview-1n');
  const asked = [
    call('owner', 'generateModularFolderReport', { folderId, templateId: 'docx' }),
    call('owner', 'exportXlsFromModularFolders', { schemaId: 'visits' }),
  ];
  // Gives both calls time to get past their first check of rights. The test needs them to be still
  // at work after these 50 ms, as only a later check can then refuse them.
  await new Promise((resolve) => setTimeout(resolve, 50));
  members.update('pool@owner', { isCurrentMember: false });
  expect((await Promise.all(asked)).map(({ status }) => status)).toEqual([404, 403]);
  // Puts the membership back, since the next test calls as the owner again.
  members.update('pool@owner', { isCurrentMember: true });
});

test('reports that somebody was promised by mail come after a restart, also when the disk was full before it', async () => {
  const wanted = { roomId: 'site', schemaId: 'visits', templateId: 'docx', asPdf: false, modularFolderIds: [folderId] };
  const order = async (requestId: string) => {
    const request = { ...wanted, requestId, destinationEmail: 'late@example.org' };
    expect(await call('owner', 'bulkExportModularFoldersInRoom', request)).toEqual({ status: 200 });
  };
  const error = new Error('database or disk is full');
  // Makes each attempt to send fail for as long as this service runs. The replacement sits on this
  // service's own object, not on that of the one started later.
  jest.spyOn(service.outside, 'send').mockImplementation(() => {
    throw error;
  });
  const print = jest.spyOn(console, 'error').mockImplementation();
  await order('unwritten');
  // The printed error is the sign that the first order was tried and failed. Only then does the
  // second one follow, which the closing interrupts.
  await eventually(() => expect(print).toHaveBeenCalledWith(expect.anything(), error), 20_000);
  print.mockRestore();
  await order('interrupted');
  await service.close();
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  const mails = () => service.outside.list('mail').filter((mail) => 'to' in mail && mail.to === 'late@example.org');
  // Nothing may be listed right after the start, so the two mails that follow are surely the work
  // of the new service.
  expect(mails()).toEqual([]);
  await eventually(() => expect(mails()).toMatchObject(Array(2).fill({ subject: 'Roof & gutter.docx' })), 20_000);
});
