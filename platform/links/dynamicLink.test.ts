/*
 * Runs `readDynamicLink` over whole addresses: two whose query carries a link with a scheme and
 * `//`, and three that must give undefined.
 */
import { readDynamicLink } from './dynamicLink';

// An empty `utm_term` stays in the campaign, while `apn` and everything from `#` on is left out.
test.each([
  [
    'https://go.example/?link=https%3A%2F%2Fapp.example%2Finvites%2Fa%2Fb&utm_source=mail&utm_term=&apn=x#top',
    { url: 'https://app.example/invites/a/b', utmParameters: { utm_source: 'mail', utm_term: '' } },
  ],
  ['app.zelfor.client://open?link=https%3A%2F%2Fapp.example%2F', { url: 'https://app.example/', utmParameters: {} }],
  ['https://app.example/invites/a/b?utm_source=mail', undefined],
  ['https://app.example/?link=javascript:alert(1)', undefined],
  ['https://app.example/?link=', undefined],
])('%s', (address, link) => {
  expect(readDynamicLink(address)).toEqual(link);
});
