/*
 * Checks which links ask for an action and what is read from them, including links that are
 * malformed or lack a needed part.
 */
import { type ParsedLink, parseLink } from './parseLink';

// A custom scheme needs three slashes: with two, "auth" is taken as the host and the path stays
// empty, so no route is found.
test.each<[string, ParsedLink | undefined]>([
  ['https://app.example/auth?token=T&poolId=P', { route: 'Auth', token: 'T', poolId: 'P' }],
  ['https://app.example/auth?token=old&token=new&admin=1', { route: 'Auth', token: 'new', poolId: undefined }],
  ['app.zelfor.client:///auth?token=T', { route: 'Auth', token: 'T', poolId: undefined }],
  ['app.zelfor.client://auth?token=T', undefined],
  ['https://app.example/auth?token=', undefined],
  ['https://app.example/auth?poolId=P&utm_source=mail', undefined],

  ['https://app.example/invites/pool/ABC', { route: 'Invite', key: 'ABC' }],
  ['https://app.example/invites/room/ABC/more?key=DEF', { route: 'Invite', key: 'ABC' }],
  ['https://app.example/invites/ABC', undefined],
  ['https://app.example/invites/pool/', undefined],

  ['https://app.example/?utm_source=mail&utm_evil=1', { route: 'Utm', utmParams: { utm_source: 'mail' } }],
  ['https://app.example?utm_term=a%20b', { route: 'Utm', utmParams: { utm_term: 'a b' } }],
  ['https://app.example/anything?utm_source=', undefined],
  ['app.zelfor.client://conversations/abc', undefined],
  ['not a link', undefined],
  ['', undefined],
])('%s', (link, expected) => {
  // toEqual treats a property that is undefined like a missing one, so the campaign fields a link
  // lacks need not be listed.
  expect(parseLink(link)).toEqual(expected);
});

test('the campaign of a dynamic link wins over that of the link behind it, even where it is empty', () => {
  const link = 'https://app.example/?utm_source=query&utm_medium=query&utm_term=query';
  // The empty utm_term replaces "query" because only a missing parameter falls back to the link,
  // and "other" is dropped as it is no campaign field.
  expect(parseLink(link, { utm_source: 'dynamic', utm_term: '', other: 'x' })).toEqual({
    route: 'Utm',
    utmParams: { utm_source: 'dynamic', utm_medium: 'query', utm_term: '' },
  });
});

test('a key of any length goes to the back end, which knows whether it is one', () => {
  const key = 'k'.repeat(10_000);
  expect(parseLink(`https://app.example/invites/pool/${key}`)).toEqual({ route: 'Invite', key });
});
