/*
 * Builds SVG drawings of building work as text, from a scene's name and a seed. The short helpers
 * at the top turn numbers into elements, and each scene joins their strings in painting order, so
 * what comes later covers what came before. All coordinates belong to one canvas of 1600 by 1200,
 * which the outer element scales to the size asked for. A call makes one random source from the
 * seed and the scene draws from it in the order its code runs, so an added or moved draw changes
 * what the later ones get.
 */
import { createRandom, type Random } from '../random';

type Attributes = Readonly<Record<string, string | number>>;

/**
 * Values go in unescaped, so they must hold no quotation mark, ampersand or opening angle bracket;
 * `content` is markup already.
 */
const tag = (name: string, attributes: Attributes, content = '') =>
  `<${name} ${Object.entries(attributes)
    .map(([key, value]) => `${key}="${value}"`)
    .join(' ')}>${content}</${name}>`;
const box = (x: number, y: number, width: number, height: number, fill: string, more: Attributes = {}) =>
  tag('rect', { x, y, width, height, fill, ...more });
const line = (d: string, stroke: string, width: number, more: Attributes = {}) =>
  tag('path', { d, stroke, 'stroke-width': width, fill: 'none', 'stroke-linecap': 'round', ...more });
const shape = (d: string, fill: string, more: Attributes = {}) => tag('path', { d, fill, ...more });
const disc = (cx: number, cy: number, r: number, fill: string, more: Attributes = {}) =>
  tag('circle', { cx, cy, r, fill, ...more });
const times = (count: number, draw: (at: number) => string) =>
  Array.from({ length: count }, (_, at) => draw(at)).join('');
/**
 * SVG gradients run from left to right by default; `x2` and `y2` turn this one downwards. The
 * first stop needs no offset, as that is 0 unless given.
 */
const gradient = (id: string, top: string, bottom: string) =>
  tag('linearGradient', { id, x2: 0, y2: 1 }, `<stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/>`);

const skies = [
  ['#8fc3e8', '#eef6fb'],
  ['#6d9dc5', '#f7d9b9'],
  ['#aebdc9', '#e6eaed'],
  ['#f0a679', '#fbe7cf'],
  ['#4f86b8', '#cfe4f2'],
] as const;

function sky(random: Random) {
  const [top, bottom] = random.pick(skies);
  const clouds = times(random.between(1, 4), () => {
    const [x, y, size] = [random.between(100, 1500), random.between(80, 330), random.between(35, 70)];
    // The opacity is the group's, so the overlaps of its discs don't show as whiter spots.
    return tag(
      'g',
      { opacity: 0.7 },
      times(4, (at) => disc(x + at * size, y - (at % 2) * size * 0.4, size, '#fff')),
    );
  });
  // T mirrors the control point before it: a hill drawn at 620 on the left becomes a dip on the
  // right, with its control point at 820.
  const hills = shape(`M0 900 V700 Q350 ${random.between(560, 680)} 800 720 T1600 660 V900Z`, '#7f9a86', {
    opacity: 0.6,
  });
  return gradient('sky', top, bottom) + box(0, 0, 1600, 1200, 'url(#sky)') + clouds + hills;
}

/** `progress`, from 0 to 1: how far its load has travelled. */
function crane(x: number, top: number, color: string, progress: number) {
  // The load runs along the arm and hangs lowest halfway. At 0 it is 60 out and 150 down, at 0.5
  // it is 275 out and 370 down, at 1 it is 490 out and 150 down again.
  const [along, drop] = [60 + progress * 430, 150 + Math.sin(progress * Math.PI) * 220];
  const mast = times(16, (at) => line(`M${x} ${top + at * 45} l30 45 m0 -45 l-30 45`, color, 4));
  return (
    mast +
    line(`M${x} ${top - 40} V900 M${x + 30} ${top - 40} V900`, color, 8) +
    line(
      `M${x - 190} ${top} H${x + 560} M${x + 15} ${top - 90} L${x + 520} ${top} M${x + 15} ${top - 90} L${x - 170} ${top}`,
      color,
      8,
    ) +
    times(17, (at) => line(`M${x + 40 + at * 30} ${top} l15 -18 l15 18`, color, 3)) +
    box(x - 190, top, 90, 55, '#5c6670') +
    box(x - 8, top + 12, 52, 56, '#fff', { stroke: color, 'stroke-width': 6 }) +
    line(`M${x + along} ${top} v${drop}`, '#333', 3) +
    box(x + along - 45, top + drop, 90, 26, '#a8744a')
  );
}

/** A building that grows, under a crane. */
function site(random: Random, progress: number) {
  const floors = random.between(3, 6);
  const bays = random.between(4, 6);
  const left = random.between(180, 420);
  const width = bays * 130;
  const top = 930 - floors * 110;
  const wall = random.pick(['#c9694a', '#d8c3a0', '#b9bfc4', '#e4e0d8']);
  // The bounds leave the lowest floor finished and the highest one open: with four floors they are
  // 1 and 3.
  const finished = random.between(1, floors - 1);
  const building = times(floors, (floor) => {
    const y = 930 - (floor + 1) * 110;
    const isFinished = floor < finished;
    return (
      (isFinished ? box(left, y, width, 110, wall) : box(left, y, width, 110, '#5b646c', { opacity: 0.35 })) +
      times(bays, (bay) => {
        const x = left + bay * 130;
        return isFinished
          ? box(x + 35, y + 28, 60, 62, '#43596b') + box(x + 35, y + 28, 60, 8, '#fff', { opacity: 0.7 })
          : box(x, y, 14, 110, '#a9aeb2');
      }) +
      box(left - 12, y, width + 24, 13, '#8c9296')
    );
  });
  // One and a half boards to a floor, 73 apart, keep pace with its height of 110. Four floors get
  // seven boards, the top one at 492, just under the roof at 490.
  const scaffold = times(Math.floor(floors * 1.5) + 1, (at) =>
    line(`M${left - 70} ${930 - at * 73} h70`, '#c08a3e', 9),
  );
  const bars = line(`M${left - 70} 930 V${top - 20} M${left - 20} 930 V${top - 20}`, '#7b8790', 8);
  // The crane stands behind the building, and the ground comes after both to cover what reaches
  // below 925.
  return (
    sky(random) +
    crane(left + width + 60, random.between(150, 240), random.pick(['#e9b23f', '#d9573f', '#e98a2e']), progress) +
    building +
    scaffold +
    bars +
    box(0, 925, 1600, 275, '#b59a78') +
    shape('M0 925 H1600 V985 Q900 1030 0 965Z', '#a3886a') +
    shape(`M${random.between(900, 1100)} 1060 q110 -170 240 0Z`, '#d9bd8c') +
    times(
      7,
      (at) => box(60 + at * 72, 1060, 60, 40, at % 2 ? '#fff' : '#d9573f') + box(84 + at * 72, 1100, 10, 50, '#666'),
    )
  );
}

/** A room's wall with a crack, ringed for whoever comes to mend it. */
function crack(random: Random) {
  const wall = random.pick(['#e9e4da', '#dfe6e3', '#efe2cf', '#dcdfe6']);
  let [x, y] = [random.between(600, 800), 170];
  let path = `M${x} ${y}`;
  for (let at = 0; at < 13; at++) {
    x += random.between(-48, 60);
    y += random.between(28, 52);
    path += ` L${x} ${y}`;
    // After steps 2, 6 and 10 a side branch leaves; M then takes the pen back, so that the main
    // crack goes on from where it was.
    if (at % 4 === 2) path += ` l${random.between(-70, 70)} 38 M${x} ${y}`;
  }
  return (
    gradient('light', '#fff', wall) +
    box(0, 0, 1600, 1200, wall) +
    shape('M0 0 H1600 L1050 940 H0Z', 'url(#light)', { opacity: 0.5 }) +
    box(1180, 190, 300, 430, '#fff') +
    box(1204, 214, 120, 382, '#9fc4dc') +
    box(1338, 214, 118, 382, '#b5d3e6') +
    box(0, 940, 1600, 260, '#9a7b5c') +
    times(9, (at) => line(`M${at * 200} 940 l${(at - 4) * 70} 260`, '#7d6248', 4)) +
    box(0, 905, 1600, 40, '#fff') +
    line(path, '#5d5852', 7) +
    tag('ellipse', { cx: 730, cy: 430, rx: 250, ry: 330, fill: 'none', stroke: '#EC5F4F', 'stroke-width': 14 })
  );
}

/** Pallets of bricks beside the lorry that brought them. */
function delivery(random: Random) {
  const brick = random.pick(['#b5563c', '#c98a5e', '#9aa0a4']);
  const cab = random.pick(['#2C72A5', '#27AA5E', '#d9573f']);
  // Bricks are 58 wide and 62 apart, so the dark box behind shows as joints. Odd rows shift by 10,
  // and their last brick then ends at 316, the box's own width.
  const pallet = (x: number) =>
    box(x, 802, 316, 212, '#6b5648') +
    times(6, (row) => times(5, (at) => box(x + at * 62 + (row % 2) * 10, 800 + row * 36, 58, 32, brick, { rx: 3 }))) +
    box(x - 10, 1020, 350, 16, '#b98d58') +
    box(x + 10, 1036, 40, 22, '#8d6a40') +
    box(x + 280, 1036, 40, 22, '#8d6a40');
  return (
    sky(random) +
    box(0, 850, 1600, 350, '#a9a294') +
    box(760, 470, 640, 330, '#e8eaec') +
    box(760, 760, 690, 60, '#444c54') +
    shape('M540 800 V610 q10 -70 80 -70 h120 v260Z', cab) +
    shape('M572 680 v-60 q6 -44 50 -44 h60 v104Z', '#cfe4f2') +
    [640, 1130, 1290].map((x) => disc(x, 830, 62, '#23282d') + disc(x, 830, 26, '#c6cbd0')).join('') +
    pallet(90) +
    pallet(random.between(900, 1150))
  );
}

/** A consumer unit with its breakers. */
function wiring(random: Random) {
  const colors = ['#d9573f', '#2C72A5', '#27AA5E', '#e9b23f', '#6E529E'];
  return (
    box(0, 0, 1600, 1200, '#d7d2c8') +
    box(380, 150, 840, 900, '#f4f5f6', { rx: 24, stroke: '#9aa3aa', 'stroke-width': 12 }) +
    times(3, (row) =>
      times(9, (at) => {
        const [x, y] = [440 + at * 82, 250 + row * 260];
        // Only a draw of 0 leaves a breaker off: grey, with its switch lower.
        const isOn = random.between(0, 6) > 0;
        return (
          line(
            `M${x + 32} ${y + 150} q${random.between(-40, 40)} 50 ${random.between(-30, 30)} 100`,
            random.pick(colors),
            9,
          ) +
          box(x, y, 66, 150, '#fff', { rx: 6, stroke: '#8b949b', 'stroke-width': 4 }) +
          box(x + 20, isOn ? y + 32 : y + 72, 26, 46, isOn ? '#27AA5E' : '#444c54', { rx: 5 })
        );
      }),
    ) +
    line('M800 0 V150 M760 0 V150 M840 0 V150', '#7b8790', 18)
  );
}

/** Tiles being laid, the last rows still open. */
function tiling(random: Random) {
  const [light, dark] = random.pick([
    ['#dfe9ec', '#c4d6db'],
    ['#efe4d2', '#e0cfb4'],
    ['#d9e4dc', '#bed2c4'],
  ] as const);
  // Of 48 places 28 to 44 are covered, so the last row keeps at least four bare.
  const laid = random.between(28, 44);
  return (
    box(0, 0, 1600, 1200, '#8f8a82') +
    times(48, (at) => {
      const [x, y] = [(at % 8) * 200, Math.floor(at / 8) * 200];
      // A row has eight tiles, an even number, so without adding the row each column would keep
      // one colour. Tile 0 is dark; tile 8 below it gives 9 and is light.
      return at < laid ? box(x + 5, y + 5, 190, 190, (at + Math.floor(at / 8)) % 2 ? light : dark, { rx: 4 }) : '';
    }) +
    times(laid, (at) => (at % 5 ? '' : disc((at % 8) * 200 + 200, Math.floor(at / 8) * 200 + 200, 9, '#d9573f'))) +
    tag(
      'g',
      { transform: `rotate(${random.between(-30, 10)} 1150 950)` },
      box(950, 920, 420, 54, '#e9b23f', { rx: 8 }) +
        box(1120, 930, 80, 34, '#dff5c8', { rx: 12 }) +
        disc(1160, 947, 12, '#fff'),
    )
  );
}

/** A floor plan, as on a blueprint. */
function plan(random: Random) {
  const [a, b, c] = [random.between(560, 760), random.between(480, 640), random.between(980, 1150)];
  const door = (x: number, y: number) => line(`M${x} ${y} v90 a90 90 0 0 0 90 -90`, '#fff', 5);
  // Walls break off where a door goes: with `a` at 600 the wall across stops at 490 and goes on at
  // 600, and the door's arc spans 490 to 580.
  return (
    box(0, 0, 1600, 1200, '#1f4f86') +
    times(32, (at) => line(`M${at * 50} 0 V1200 M0 ${at * 50} H1600`, '#fff', 1, { opacity: 0.14 })) +
    line('M200 180 H1400 V980 H200Z', '#fff', 18) +
    line(
      `M${a} 180 V${b} M200 ${b} H${a - 110} M${a} ${b + 130} V980 M${a} ${b} H${c} M${c} 180 V${b - 120}`,
      '#fff',
      12,
    ) +
    door(a - 110, b) +
    door(c, b - 120) +
    line('M200 1060 H1400 M200 1040 v40 M1400 1040 v40 M120 180 V980 M100 180 h40 M100 980 h40', '#fff', 4) +
    line('M1250 820 h90 v90 h-90Z M260 240 h120 v200 h-120Z M260 280 h120', '#fff', 4)
  );
}

/** A name written with a finger. */
function signature(random: Random) {
  let path = 'M300 700';
  for (let at = 0; at < 9; at++) {
    // The minus puts the control point above the line, so the stroke swings up and comes back near
    // its height.
    path += ` q${random.between(20, 70)} ${-random.between(120, 420)} ${random.between(50, 110)} ${random.between(-40, 40)}`;
  }
  return (
    box(0, 0, 1600, 1200, '#fff') + line(`${path} M280 820 q500 -90 1000 ${random.between(-60, 20)}`, '#292929', 13)
  );
}

/**
 * The keys are the names that callers use. Only `site` reads the progress; the others are handed
 * it and ignore it.
 */
const scenes = { site, crack, delivery, wiring, tiling, plan, signature };

export type Scene = keyof typeof scenes;

type Look = { width: number; height: number; progress?: number };

/** An SVG picture. Each seed gives the scene another look, and `progress` moves what moves in it. */
export function drawScene(scene: Scene, seed: number, { width, height, progress = 0.8 }: Look): string {
  // A size of another shape than 4:3 gets empty bands: at 800 by 800 the scene is 800 by 600,
  // centred.
  const attributes = { xmlns: 'http://www.w3.org/2000/svg', viewBox: '0 0 1600 1200', width, height };
  return tag('svg', attributes, scenes[scene](createRandom(seed), progress));
}
