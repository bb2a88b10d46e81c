/**
 * Makes the app's icon font out of the glyphs of an open icon set, with the table that names them. Run it after a
 * change of the list below: `node scripts/makeIconFont.mjs`. What it makes is committed.
 */
import { spawnSync } from 'node:child_process';
import { copyFileSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { root } from './root.mjs';

const packages = ['@tabler/icons-webfont@3.49.0', 'opentype.js@2.0.2', 'svg2ttf@6.1.0'];

/** Icons drawn with lines: the app's name, then the set's where it is another one. */
const outlined = `
  alert-circle, alert-triangle, align-left, align-right-01 align-right, announcement-01 speakerphone, archive,
  arrow-narrow-up-right arrow-up-right, arrow-right, attachment-01 paperclip, bar-chart-01 chart-bar, bell-04 bell,
  bell-off-03 bell-off, briefcase-01 briefcase, brush-01 brush, calendar, calendar-automatic calendar-bolt,
  camera-01 camera, camera-02 video, camera-plus, camera-switch camera-rotate, check, check-circle circle-check,
  check-done-01 list-check, checkbox-off square, chevron-down, chevron-down-double chevrons-down, chevron-left,
  chevron-right, chevron-selector-vertical selector, chevron-up, clipboard, clock, clock-rewind history, copy-03 copy,
  copy-06 copy, corner-down-left, corner-up-right arrow-forward-up, currency-euro,
  distribute-spacing-vertical spacing-vertical, dots-horizontal dots, dots-six grip-vertical, dots-vertical,
  double-check checks, download-01 download, download-02 cloud-download, edit-01 edit, edit-02 pencil,
  edit-04 signature, edit-05 edit, eraser, excel-icon file-type-xls, expand-06 arrows-diagonal, eye, eye-off,
  face-wink-plus mood-plus, file-02 file, file-04 file-text, file-06 clipboard-list, file-download-02 file-download,
  file-plus-01 file-plus, file-plus-02 file-plus, file-plus-03 file-plus, filter-funnel-03 filter, flag-03 flag,
  flag-off, flash bolt, flash-off bolt-off, flip-backward arrow-back-up, folder, folder-plus, font-hd-off badge-hd,
  gift-01 gift, grid-01 layout-grid, hash-01 hash, help-circle, home-smile home, image-01 photo, image-03 photo,
  image-plus photo-plus, info-circle, key-01 key, layers-two-02 stack-2, layout-alt-02 list-details,
  lightbulb-02 bulb, link-01 link, link-broken-01 unlink, list, lock-01 lock, lock-unlocked-01 lock-open,
  log-in-02 login-2, log-out-02 logout, mail-02 mail, map-04 map, marker-pin-01 map-pin, marker-pin-04 map-pins,
  menu-01 menu-2, message-circle-01 message-circle, microphone-01 microphone, microphone-off-01 microphone-off,
  navigation-pointer-01 location, navigation-pointer-off-01 location-off, pdf-icon file-type-pdf, person user, phone,
  pin-02 pin, play player-play, plus, power-01 power, puzzle-piece puzzle, question-marker map-pin-question,
  radio-off circle, recording-01 wave-saw-tool, recording-02 wave-sine, refresh-ccw-01 refresh, refresh-cw-01 reload,
  reverse-left arrow-back-up, round-checkbox-unchecked circle, search-md search, settings-03 settings,
  shake-hands heart-handshake, share-01 share-2, share-02 share, share-07 share-3, shield-tick shield-check, square,
  star-06 sparkles, table, tag-01 tag, tool-01 tool, tool-02 tools, tools, trash-01 trash, trash-03 trash,
  triangle-down caret-down, truck, type-01 typography, unarchive archive-off, upload-01 upload, user-01 user,
  user-automatic user-bolt, user-check-02 user-check, user-circle, user-edit, user-left-01 user-minus,
  user-plus-01 user-plus, users-01 users, users-plus, users-right user-share, word-icon file-type-doc,
  x-circle circle-x, x-close x, x-sm x, zap-fast bolt, zoom-out`;

/** Icons drawn as solid shapes. */
const filled = `
  arrow-block-right arrow-big-right, checkbox-on-fill square-check, checkbox-partial-fill square-minus, dot circle,
  flash-fill bolt, folder-fill folder, font-hd-on badge-hd, hd-on-2 badge-hd, lock-03-fill lock, locked-fill lock,
  message-circle-fill message-circle, pause player-pause, photo-tab photo, play-fill player-play,
  radio-on-fill circle-dot, round-checkbox-on-fill circle-check, tag-01-fill tag, triangle-down-fill caret-down`;

/**
 * The packages go into a folder outside the project, so its own package.json and lock file stay as
 * they are.
 */
const folder = mkdtempSync(join(tmpdir(), 'icon-font-'));
const installation = spawnSync('npm', ['install', '--no-audit', '--no-fund', '--prefix', folder, ...packages], {
  stdio: 'inherit',
});
if (installation.status !== 0) throw new Error('The icon set does not install');
/**
 * Makes require look for packages from the temporary folder. The file index.js need not exist: its
 * path only says where the search begins.
 */
const require = createRequire(join(folder, 'index.js'));
const opentype = require('opentype.js');
const svg2ttf = require('svg2ttf');

/**
 * Gives a function that finds a glyph's drawing commands by name. A name that the font lacks
 * throws, and as all icons are looked up before the first file is written, a typing error in the
 * lists leaves the committed files untouched.
 */
function openFont(path) {
  const bytes = readFileSync(path);
  // A Buffer may be a window on a larger ArrayBuffer, so the parser gets a copy of just this
  // file's bytes.
  const font = opentype.parse(bytes.buffer.slice(bytes.byteOffset, bytes.byteOffset + bytes.length));
  const glyphs = new Map();
  for (let index = 0; index < font.glyphs.length; index += 1) {
    const glyph = font.glyphs.get(index);
    glyphs.set(glyph.name, glyph);
  }
  return (name) => {
    const glyph = glyphs.get(name);
    if (!glyph) throw new Error(`No glyph "${name}" in ${path}`);
    return glyph.path.commands;
  };
}
const set = join(folder, 'node_modules/@tabler/icons-webfont');
const outline = openFont(join(set, 'dist/fonts/tabler-icons.ttf'));
const solid = openFont(join(set, 'dist/fonts/tabler-icons-filled.ttf'));
const letter = openFont(join(root, 'assets/fonts/apercu-bold.ttf'));

/** A glyph's square reaches from (0, -100) to (1000, 900), upwards. */
const toPath = (commands, scale = 1, left = 0, bottom = 0) =>
  commands
    .map(({ type, ...values }) => {
      // A coordinate that the command lacks becomes nothing, while a zero is kept. With the scale
      // 0.52, left 610 and bottom -70, the point (100, 700) lands at (662, 294).
      const place = (name) => (values[name] === undefined ? '' : `${values[name] * scale + left} `);
      const raise = (name) => (values[name] === undefined ? '' : `${values[name] * scale + bottom} `);
      // SVG expects the control points before the end point. A line gives "L10 20 ", a quadratic
      // curve fills x1 and y1 too, a cubic one all six, and Z stands alone.
      return `${type}${place('x1')}${raise('y1')}${place('x2')}${raise('y2')}${place('x')}${raise('y')}`;
    })
    .join('');

/**
 * Cuts a glyph into its closed shapes, each beginning at an M. With an M at 0 and 12, the shapes
 * are the commands 0 to 11 and those from 12 on: for the last one the end is undefined, and slice
 * runs to the end. The composed icons pick shapes by their place in this list.
 */
const contoursOf = (commands) => {
  const starts = commands.flatMap(({ type }, index) => (type === 'M' ? [index] : []));
  return starts.map((start, index) => commands.slice(start, starts[index + 1]));
};
/**
 * A circle of two half arcs, from its left end to its right and back. The last flag of an arc sets
 * the direction: a hole runs the other way round than a solid disc. Fonts are filled by winding,
 * so a contour that runs against the one around it cuts a hole. For (625, 525) and the radius 80,
 * the arcs run between x 545 and 705.
 */
const disc = (x, y, radius, kind = 'solid') => {
  const half = `A${radius} ${radius} 0 0 ${kind === 'hole' ? 1 : 0}`;
  return `M${x - radius} ${y}${half} ${x + radius} ${y}${half} ${x - radius} ${y}Z`;
};
/** A slanted pen stroke of this width. */
function stroke(width) {
  // The stroke rises at 45 degrees, so a distance of half the width across it is that distance
  // times √½ on each axis. For the width 70 this is 35 × 0.707, about 24.7.
  const [half, from, to] = [(width / 2) * Math.SQRT1_2, 200, 800];
  const cap = `A${width / 2} ${width / 2} 0 0 1`;
  // Heights are 100 less than the x values, as the square begins at -100. The centre line thus
  // runs from (200, 100) to (800, 700), and its middle (500, 400) is that of the square.
  const [low, high] = [from - 100, to - 100];
  // Up along the lower edge, round the top end, back along the upper edge, and round the bottom
  // end to the start.
  return `M${from + half} ${low - half}L${to + half} ${high - half}${cap} ${to - half} ${high + half}L${from - half} ${low + half}${cap} ${from + half} ${low - half}Z`;
}

/** What the set lacks is put together from its shapes. */
const composed = {
  'flash-auto': toPath(outline('bolt'), 1, -80) + toPath(letter('A'), 0.52, 610, -70),
  'message-notification-circle': toPath(outline('message-circle')) + disc(790, 690, 170),
  'rocket-02-fill': toPath(contoursOf(outline('rocket'))[1]) + disc(625, 525, 80, 'hole'),
  'send-03-fill': toPath(contoursOf(outline('send-2'))[0]),
  'stroke-thin': stroke(70),
  'stroke-medium': stroke(150),
  'stroke-thick': stroke(270),
};
/**
 * Entries are "name" or "name original": "edit-02 pencil" draws the set's pencil as edit-02, while
 * "archive" stands for itself. Trimming removes the line breaks between entries; within one,
 * exactly one space must part the two names.
 */
const listed = (text, glyphs) =>
  text
    .split(',')
    .map((entry) => entry.trim().split(' '))
    .map(([name, original = name]) => [name, toPath(glyphs(original))]);
/**
 * Codes are given by the place in this order, so a new icon moves the codes of all that sort after
 * it. The font and the table therefore belong together and have to come from the same run.
 */
const icons = [...listed(outlined, outline), ...listed(filled, solid), ...Object.entries(composed)].sort(([a], [b]) =>
  a < b ? -1 : 1,
);

/**
 * The first code in use, in Unicode's private area, where no character has a meaning of its own.
 * The second icon gets e901, and up to f8ff, where the area ends, there is room for 4096.
 */
const firstCode = 0xe900;
const glyphs = icons.map(
  ([name, path], index) =>
    `<glyph glyph-name="${name}" unicode="&#x${(firstCode + index).toString(16)};" d="${path}"/>`,
);
/**
 * The ascent, the descent and the units per em describe the same square that the paths are drawn
 * in; change them together.
 */
const font = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="icomoon" horiz-adv-x="1000">
<font-face font-family="icomoon" units-per-em="1000" ascent="900" descent="-100"/><missing-glyph horiz-adv-x="0"/>
${glyphs.join('\n')}</font></defs></svg>`;
const table = Object.fromEntries(icons.map(([name], index) => [name, String.fromCharCode(firstCode + index)]));

// The fixed time stamp keeps the time of the run out of the font, so the same icons give the same
// file.
writeFileSync(join(root, 'assets/fonts/icomoon.ttf'), svg2ttf(font, { ts: 0, version: '1.0' }).buffer);
writeFileSync(
  join(root, 'shared/uiKit/icons/selection.json'),
  // The characters have no look outside the font, so they are written as codes.
  `${JSON.stringify(table, null, 2).replace(/[\ue000-\uf8ff]/g, (glyph) => `\\u${glyph.charCodeAt(0).toString(16)}`)}\n`,
);
copyFileSync(join(set, 'LICENSE'), join(root, 'assets/fonts/icomoon.LICENSE.txt'));
rmSync(folder, { recursive: true });
console.log(`${icons.length} icons`);
