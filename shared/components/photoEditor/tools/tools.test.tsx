/*
 * Checks that a drawing keeps its place on the photo when it's resumed on a canvas of another
 * shape. A pen line, a rectangle and an arrow are drawn in one engine, and their events go through
 * JSON into a second one. Both are then rendered at the size of the photo, and the ends compared.
 */
import { Engine, type Point } from '../engine';
import { AVAILABLE_PLUGINS, Pen } from '.';

const photo = { width: 1200, height: 1600 };

/** Where on the photo the line and the frame begin and end, and the arrow. Its head is as large on any canvas. */
async function findEnds(engine: Engine): Promise<Point[]> {
  const [[, left, top] = [], ...commands] = (await engine.renderDeclarative(photo)) as [string, ...number[]][];
  const toPhoto = (x = 0, y = 0) => ({ x: Math.round(x + (left ?? 0)), y: Math.round(y + (top ?? 0)) });
  const points = commands.filter(([name]) => name === 'lineTo').map(([, x, y]) => toPhoto(x, y));
  const frames = commands.filter(([name]) => name === 'strokeRect');
  const corners = frames.flatMap(([, x = 0, y = 0, width = 0, height = 0]) => [
    toPhoto(x, y),
    toPhoto(x + width, y + height),
  ]);
  // Counts on the pen being drawn first and the arrow last: the last five lines are the arrow's,
  // and the one before them ends the pen's.
  const [tail, , , tip] = points.slice(-5);
  return [points[0], points.at(-6), ...corners, tail, tip] as Point[];
}

test('what was drawn on a phone is where it was on the photo when its owner goes on in a lower window', async () => {
  const begun = new Engine(() => {}, Pen);
  begun.fitInto({ width: 300, height: 800 }, photo);
  for (const name of ['pen', 'rectangle', 'arrow']) {
    begun.selectTool(AVAILABLE_PLUGINS.find(({ toolName }) => toolName === name));
    begun.callMethodOnTemporaryTool('onTouchStart', 100, 300);
    begun.callMethodOnTemporaryTool('onTouch', 150, 450);
    begun.callMethodOnTemporaryTool('onTouchEnd', 200, 500);
  }
  const resumed = new Engine(() => {}, Pen);
  const { events, canvasSize } = begun;
  resumed.resume(JSON.parse(JSON.stringify({ events, canvasSize })), AVAILABLE_PLUGINS);
  resumed.fitInto({ width: 800, height: 200 }, photo);
  // In 300 by 800 the photo is shown at a quarter, 200 from the top. So the touch at (150, 450) is
  // (150 * 4, 250 * 4) = (600, 1000).
  const [start, end] = [
    { x: 400, y: 400 },
    { x: 600, y: 1000 },
  ];
  const expected = [start, end, start, end, start, end];
  expect([await findEnds(begun), await findEnds(resumed)]).toEqual([expected, expected]);
});
