/*
 * Checks what the methods of the API send and what they make of the answer, with `fetch` replaced
 * so that no request leaves. A table covers the plain calls, each with its URL, its payload and
 * its converted result. Separate tests cover calls with a file, orders that are repeated after a
 * failure, and the support team's tools. Each test sets up its answer first, makes the call, then
 * reads the recorded requests.
 */
import { files } from 'platform/files';
import { Api } from '.';
import { SuperadminApi } from './superadmin';

jest.mock('platform/identity', () => ({ identity: { getToken: async () => 'the-token' } }));
// Puts the file's path into the form instead of its contents, so a test can read the part back as
// text.
jest.mock('platform/files', () => ({
  files: {
    appendToForm: jest.fn(async (form: FormData, name: string, file: { path: string }) => form.append(name, file.path)),
  },
}));
jest.mock('../../runtime/environment', () => ({
  getAppEngineApiBaseUrl: () => '',
  // The test on repeated orders relies on this: it expects the request id in the URL and not in
  // the payload.
  hasOwnBackEnd: () => false,
}));

const fetchDouble = jest.spyOn(globalThis, 'fetch');
// Clears the recorded requests along with the answers, so that index 0 is the first request of the
// running test.
afterEach(() => fetchDouble.mockReset());

/**
 * Makes a new Response for each request, because a body can be read only once. An undefined result
 * drops out of the JSON and leaves {}.
 */
const answerWith = (result: unknown) => fetchDouble.mockImplementation(async () => Response.json({ result }));
const at = '2024-05-01T08:00:00.000Z';
const updatedAt = new Date(at);

/**
 * `call` is a function so that the request starts inside the test, once the answer is in place.
 * Without `expected` the call has to resolve to undefined.
 */
type Case = { call(): Promise<unknown>; name: string; data: unknown; result?: unknown; expected?: unknown };

test.each<Case>([
  {
    call: () => Api.getAuthenticationFlow('jean@zelfor.example'),
    name: 'getAuthenticationFlow',
    data: { email: 'jean@zelfor.example' },
  },
  {
    call: () => Api.getAuthenticationFlow('+33612345678'),
    name: 'getAuthenticationFlow',
    data: { phoneNumber: '+33612345678' },
  },
  {
    // One reference is made for each message, in the order given: m2 stays before m1.
    call: () => Api.removeDirectoryFiles({ roomId: 'r', directoryId: 'd', messageIds: ['m2', 'm1'] }),
    name: 'removeDirectoryFiles',
    data: {
      roomId: 'r',
      references: [
        { directoryId: 'd', messageId: 'm2' },
        { directoryId: 'd', messageId: 'm1' },
      ],
    },
  },
  {
    // Both the call and its field have other names than the method and its parameter.
    call: () => Api.changeRoomNotificationFilter({ roomId: 'r', notificationFilter: 'all' }),
    name: 'changeRoomNotificationSource',
    data: { roomId: 'r', allowedNotificationSource: 'all' },
  },
  {
    // The blanks around the query have to arrive untouched.
    call: () => Api.searchMessagesInRoom({ roomId: 'r', query: ' key ' }),
    name: 'searchMessagesInRoom',
    data: { roomId: 'r', search: ' key ' },
    result: [{ id: 'm', matches: ['key'] }],
    expected: [{ id: 'm', matches: ['key'] }],
  },
  {
    // This method hands on the whole {data: result}, where the search above gives the bare result.
    call: () => Api.removeMessage({ messageId: 'm' }),
    name: 'removeMessage',
    data: { messageId: 'm' },
    result: { success: false },
    expected: { data: { success: false } },
  },
  {
    // Whatever comes back is dropped, so the result here must not show up.
    call: () => Api.deleteRoom({ roomId: 'r' }),
    name: 'deleteRoom',
    data: { roomId: 'r' },
    result: { ignored: true },
  },
  {
    // The time arrives as text and is handed on as a Date.
    call: () => Api.duplicateElement({ schemaId: 's', key: 'k' }),
    name: 'duplicateElement',
    data: { schemaId: 's', key: 'k' },
    result: { updatedAt: at },
    expected: { updatedAt },
  },
  {
    // "selectSingle" is a type of the client only: it leaves as "select" with `allowMultiple`
    // false. The new column's key has to survive beside the parsed time.
    call: () =>
      Api.addSchemaColumn({
        schemaId: 's',
        column: { name: 'Priority', index: 2, definition: { type: 'selectSingle', options: {} }, containerKey: 'root' },
      }),
    name: 'addSchemaColumn',
    data: {
      schemaId: 's',
      column: {
        name: 'Priority',
        index: 2,
        definition: { type: 'select', allowMultiple: false, options: {} },
        containerKey: 'root',
      },
    },
    result: { columnKey: 'k', updatedAt: at },
    expected: { columnKey: 'k', updatedAt },
  },
  {
    // A column without a definition is sent without one.
    call: () => Api.editSchemaColumn({ schemaId: 's', columnKey: 'k', column: { name: 'New' } }),
    name: 'editSchemaColumn',
    data: { schemaId: 's', columnKey: 'k', column: { name: 'New' } },
    result: { updatedAt: at },
    expected: { updatedAt },
  },
  {
    // The draft condition is left out on the way, while the composite around it stays, here with
    // an empty list.
    call: () =>
      Api.editElementCondition({
        schemaId: 's',
        key: 'k',
        condition: { type: 'composite', operator: 'and', conditions: [{ type: 'draft' }] },
      }),
    name: 'editElementCondition',
    data: { schemaId: 's', key: 'k', condition: { type: 'composite', operator: 'and', conditions: [] } },
    result: { updatedAt: at },
    expected: { updatedAt },
  },
  {
    // A Date among the values leaves as its ISO text.
    call: () => Api.editSchemaTemplate({ id: 't', modifiers: [{ day: { columnType: 'date', value: updatedAt } }] }),
    name: 'editSchemaTemplate',
    data: { id: 't', modifiers: [{ day: { columnType: 'date', value: at } }] },
  },
  {
    // The id that came with the answer is replaced by another, and the date inside the properties
    // is parsed.
    call: () => Api.renderSchemaTemplate({ id: 't' }),
    name: 'renderSchemaTemplate',
    data: { id: 't' },
    result: [{ id: 'theirs', schemaId: 's', properties: { day: { columnType: 'date', value: at } } }],
    expected: [
      {
        id: expect.not.stringContaining('theirs'),
        schemaId: 's',
        properties: { day: { columnType: 'date', value: updatedAt } },
      },
    ],
  },
  {
    // Here the time comes as seconds and nanoseconds, 1714550400 and 0, and has to give the same
    // Date as the text form. An empty list of messages is still sent.
    call: () => Api.addModularFolderAttachmentsFromMessages({ roomId: 'r', folderId: 'f', messageIds: [] }),
    name: 'addModularFolderAttachmentsFromMessages',
    data: { roomId: 'r', folderId: 'f', messageIds: [] },
    result: { successRate: 'partial', updatedAt: { _seconds: updatedAt.getTime() / 1000, _nanoseconds: 0 } },
    expected: { successRate: 'partial', updatedAt },
  },
])('$name', async ({ call, name, data, result, expected }) => {
  answerWith(result);
  await expect(call()).resolves.toEqual(expected);
  // Without a request the fallback leaves `url` undefined, so the next check fails instead of the
  // destructuring.
  const [url, options] = fetchDouble.mock.calls[0] ?? [];
  expect(url).toBe(`/app/v69-${name}`);
  // Comparing the parsed body leaves the order of its keys out of account.
  expect(JSON.parse(String(options?.body))).toEqual({ data });
});

describe('a call with a file of the device', () => {
  const signature = { folderId: 'f', columnKey: 'c', file: { path: '/signature.jpg', filename: 'signed.jpg' } };

  test('sends its payload beside the file', async () => {
    // The time sits one level deeper than in the other calls, under `response`.
    answerWith({ response: { updatedAt: at } });
    await expect(Api.addSignatureToModularFolder(signature)).resolves.toEqual({ updatedAt });
    const form = fetchDouble.mock.calls[0]?.[1]?.body as FormData;
    expect([...form.entries()]).toEqual([
      ['data', '{"folderId":"f","columnKey":"c"}'],
      ['signed.jpg', '/signature.jpg'],
    ]);
  });

  // The form is complete before the request starts, so a file that can't be added stops the call
  // and its error comes through unchanged.
  test('sends nothing when the file is gone', async () => {
    const error = new Error('File does not exist: /signature.jpg');
    jest.mocked(files.appendToForm).mockRejectedValueOnce(error);
    await expect(Api.addSignatureToModularFolder(signature)).rejects.toBe(error);
    expect(fetchDouble).not.toHaveBeenCalled();
  });
});

// Four identical orders go out. The first gets lost, the second is told that it was already made,
// the third gets lost again and the fourth follows an hour later. The id is kept only between the
// first and the second.
test('what comes by mail is asked for under the same id until it is answered, or long ago', async () => {
  const order = { roomId: 'r', email: 'office@acme.example', filters: {}, templateId: 't' };
  const ask = () => Api.sendRoomReport(order as Parameters<typeof Api.sendRoomReport>[0]);
  fetchDouble.mockRejectedValueOnce(new TypeError('fetch failed'));
  await expect(ask()).rejects.toThrow('fetch failed');
  // This answer means that the first request did arrive, so the order counts as done and `ask`
  // resolves.
  const error = { message: '', details: { code: 'DUPLICATE_REQUEST' } };
  fetchDouble.mockResolvedValueOnce(Response.json({ error }, { status: 409 }));
  await ask();
  fetchDouble.mockRejectedValueOnce(new TypeError('fetch failed'));
  await expect(ask()).rejects.toThrow('fetch failed');
  const anHourLater = performance.now() + 3_600_000;
  // `orderOnce` reads the clock before it sends, so this single value reaches it: 3,600,000 ms is
  // well beyond the 600,000 ms for which an order is remembered.
  jest.spyOn(performance, 'now').mockReturnValueOnce(anHourLater);
  answerWith(null);
  await ask();
  const calls = fetchDouble.mock.calls;
  // The hosted back end expects no id in the payload.
  expect(calls.map(([, request]) => JSON.parse(request?.body as string).data)).toEqual(Array(4).fill(order));
  // Takes the id out of each URL, in the order of the requests.
  const [lost, repeated, next, late] = calls.map(([url]) => /\?requestId=.+/.exec(String(url))?.[0]);
  // The second reuses the first id. The third gets a new one because the second was answered, and
  // the fourth because too much time has passed.
  expect([repeated === lost, next === lost, late === next]).toEqual([true, false, false]);
});

// Unlike the paths in the table, this one carries no version. `force` is sent as false when it's
// left out.
test('tools of the support team are the same for all versions, and force nothing by themselves', async () => {
  answerWith('done');
  await expect(SuperadminApi.importRoomsSuperAdmin({ poolId: 'p' })).resolves.toBe('done');
  await SuperadminApi.importRoomsSuperAdmin({ poolId: 'p', force: true });
  const sent = fetchDouble.mock.calls.map(([url, options]) => [url, JSON.parse(String(options?.body)).data]);
  expect(sent).toEqual([false, true].map((force) => ['/app/superadmin-importRooms', { poolId: 'p', force }]));
});
