/*
 * Tells a line of banners one text after another, each made of a kind and a title, then ends the
 * current banner until none is left. What was current on the way is the order in which people get
 * to read them.
 */
import type { ToastKind } from './kinds';
import { addBanner, type BannerRecord, emptyLine, endCurrent, type Line } from './line';

let lastId = 0;
function tell(line: Line, text: string): Line {
  const [kind = 'info', title = ''] = text.split(' ');
  // The current banner is found by its id, so no two may share one.
  lastId += 1;
  return addBanner(line, { id: lastId, kind: kind as ToastKind, title, message: '', repetitions: 0 });
}
const describeBanner = (banner?: BannerRecord) => banner && `${banner.kind} ${banner.title}`;

test.each([
  ['a newer one takes the place of the last', ['success a', 'info b'], ['info b']],
  ['an error is read before others come', ['error a', 'success b'], ['error a', 'success b']],
  ['of those that wait only the newest is still news', ['error a', 'success b', 'info c'], ['error a', 'info c']],
  ['no error gets lost', ['error a', 'error b', 'info c'], ['error a', 'error b', 'info c']],
  ['the same is said once', ['error a', 'error b', 'error b', 'error a'], ['error a', 'error b', 'error a']],
])('%s', (_, told, read) => {
  let line = told.reduce(tell, emptyLine);
  const seen: unknown[] = [];
  // endCurrent leaves currentId undefined once nothing waits, which ends the loop.
  while (line.currentId !== undefined) {
    seen.push(describeBanner(line.shown.find(({ id }) => id === line.currentId)));
    line = endCurrent(line);
  }
  expect(seen).toEqual(read);
});

test('what is told again stays anew', () => {
  const { shown } = ['error a', 'error a'].reduce(tell, emptyLine);
  expect(shown).toMatchObject([{ title: 'a', repetitions: 1 }]);
});
