/*
 * Checks the gallery layout as plain arithmetic, without rendering a component. The small builder
 * makes photos that have little more than a preview size and a date. The layout helper sends them
 * through sortGallery and then measures each row again with getWidthAtHeight, so a case can state
 * how high a row is and how far it reaches. The last test covers the order of months and photos
 * instead of sizes.
 */
import type { MiniImage } from 'shared/core/domain/miniMedia';
import { DEFAULT_PHOTO_GALLERY_CONSTRAINTS, getGalleryImageSize, getWidthAtHeight, sortGallery } from './layout';

/**
 * At the default height of 125 this is 166.67 wide, the portrait 93.75, and the wide one 187.5
 * once it is cut to 1.5 times its height.
 */
const landscape = { width: 1600, height: 1200 };
const portrait = { width: 1200, height: 1600 };
const wide = { width: 3000, height: 1000 };

let count = 0;
/**
 * Photos without a date of their own share one day, so they land in a single month and just one
 * row per case counts as the last.
 */
function photo(size?: { width: number; height: number }, createdAt = new Date(2026, 4, 4)): MiniImage {
  count += 1;
  return { id: `${count}`, messageId: `${count}`, type: 'image', createdAt, preview: { size } } as MiniImage;
}

// The longer side is cut to 1.5 times the shorter: 3000 by 1000 becomes 1500 by 1000. A height of
// 0 counts as no size, which also avoids a division by zero later.
test.each([
  [landscape, landscape],
  [wide, { width: 1500, height: 1000 }],
  [
    { width: 100, height: 900 },
    { width: 100, height: 150 },
  ],
  [undefined, { width: 1, height: 1 }],
  [
    { width: 800, height: 0 },
    { width: 1, height: 1 },
  ],
])('of a preview of %j shows %j', (size, shown) => expect(getGalleryImageSize(size)).toEqual(shown));

/** The height of each row and how far its photos reach. */
function layOut(usableWidth: number, ...sizes: { width: number; height: number }[]) {
  const { sortedMonths } = sortGallery(
    sizes.map((size) => photo(size)),
    DEFAULT_PHOTO_GALLERY_CONSTRAINTS,
    usableWidth,
  );
  return sortedMonths.flatMap(({ data }) =>
    data.map(({ images, lineHeight }) => {
      const widths = images.map((image) => getWidthAtHeight(image, lineHeight));
      // The 4 repeats the margin between photos, which lies between neighbours and not after the
      // last one.
      return [images.length, lineHeight, widths.reduce((sum, width) => sum + width, 4 * (images.length - 1))];
    }),
  );
}

// In the first case two landscapes need 333.33 of the 336 left beside the margins, and the
// portrait opens a new row. The full row grows to 125 * 340 / 333.33 = 127.5.
test.each([
  [
    'two that fill the width, and one that stays as it is',
    344,
    [landscape, landscape, portrait],
    [
      [2, 127.5, 344],
      [1, 125, 93.75],
    ],
  ],
  ['a lone one that would miss the width by far', 328, [landscape], [[1, 125, 166.67]]],
  ['a lone one that nearly fills it', 328, [wide], [[1, 210, 315]]],
  ['a lone one on a narrow gallery', 270, [landscape], [[1, 202.5, 270]]],
  ['two that have to shrink', 180, [wide, wide], [[2, 58.67, 180]]],
  [
    'an inner row that is as high as rows get',
    380,
    [portrait, portrait, wide],
    [
      [2, 210, 319],
      [1, 125, 187.5],
    ],
  ],
])('%s', (_case, width, sizes, expected) => {
  const rows = layOut(width, ...sizes);
  expect(rows.map((row) => row.map((value = 0) => Math.round(value * 100) / 100))).toEqual(expected);
});

test('months run from the newest to the oldest, in local time, and so do their photos', () => {
  // The two dates around New Year are an hour apart. Grouped by UTC they would share a month in
  // nearly every time zone, so they show that local time counts.
  const dates = [
    new Date(2025, 9, 1),
    new Date(2026, 0, 1, 0, 30),
    new Date(2025, 11, 31, 23, 30),
    new Date(2026, 0, 2),
    new Date(2026, 0, 2),
  ];
  const medias = dates.map((date) => photo(landscape, date));
  const { sortedMonths, sortedMedias } = sortGallery(medias, DEFAULT_PHOTO_GALLERY_CONSTRAINTS, 344);
  // The month in the id starts at zero, so January is 00, while the title is the readable name.
  expect(sortedMonths.map(({ id, title }) => `${id} ${title}`)).toEqual([
    '2026-00 January 2026',
    '2025-11 December 2025',
    '2025-09 October 2025',
  ]);
  // Photos 3 and 4 have the same date and keep the order in which they came in.
  expect(sortedMedias.map((media) => medias.indexOf(media))).toEqual([3, 4, 1, 2, 0]);
  expect(sortGallery(medias, DEFAULT_PHOTO_GALLERY_CONSTRAINTS, 0).sortedMonths).toEqual([]);
});
