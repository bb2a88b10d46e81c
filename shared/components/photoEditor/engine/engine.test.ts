/*
 * Drives the engine through a minimal tool and compares the replayed elements with what is
 * expected after undo, redo, colour changes and deletion, then checks ids and the placing of the
 * photo. Each test opens its own engine, draws by ending a touch and reads engine.items. Ids come
 * from a counter shared by all engines, so no test relies on a fixed one.
 */
import { Engine, type Point, Replayable, type ToolEvent } from '.';

type DotStorage = { place?: Point };

/** The simplest tool: a touch leaves a dot, which may be moved. */
class Dot extends Replayable<DotStorage> {
  static readonly toolName = 'dot';
  static readonly Render = () => null;

  override onTouchEnd(x: number, y: number): void {
    this.moveTo({ x, y });
  }
  /**
   * Only publishes; the storage is written in play, so replaying a shorter log brings the earlier
   * place back.
   */
  moveTo(place: Point): void {
    this.publish({ type: 'placed', place });
  }
  /**
   * The engine's own events, such as a colour change, are played here too, hence the look at the
   * type.
   */
  override play(event: ToolEvent & DotStorage): void {
    if (event.type === 'placed') this.storage.place = event.place;
  }
}

function openEngine() {
  const engine = new Engine(() => {}, Dot);
  // The constructor only remembers the class. Without this call there is no temporary tool, and
  // the first touch would throw.
  engine.selectTool(Dot);
  const draw = (x: number) => {
    engine.callMethodOnTemporaryTool('onTouchEnd', x, 0);
    // Ids only rise, so the highest belongs to the dot just drawn.
    return Math.max(...engine.items.keys());
  };
  const move = (id: number, x: number) => (engine.items.get(id) as Dot).moveTo({ x, y: 0 });
  const look = () =>
    [...engine.items.values()].map(({ storage }) => `${(storage as DotStorage).place?.x} ${storage.color}`);
  return { engine, draw, move, look };
}
/**
 * Blue has to equal the engine's default colour, as dots drawn before any choice are expected to
 * have it.
 */
const [blue, red] = ['#3A83F7', '#EC5F4F'];

test('each step can be undone and done again, until something new is drawn', () => {
  const { engine, draw, move, look } = openEngine();
  const first = draw(1);
  draw(2);
  for (const x of [3, 4, 5]) move(first, x);
  engine.select(first);
  engine.editRenderDetail('color', red);
  engine.deleteAllEventsForId(first);

  // The log holds seven events by now: two dots, three moves, a colour and a removal. The loop
  // therefore adds seven looks to this one.
  const steps = [look()];
  while (engine.canUndo()) {
    engine.undo();
    steps.push(look());
  }
  // What was drawn first stays below, whatever happens to it.
  expect(steps).toEqual([
    [`2 ${blue}`],
    [`5 ${red}`, `2 ${blue}`],
    [`5 ${blue}`, `2 ${blue}`],
    [`4 ${blue}`, `2 ${blue}`],
    [`3 ${blue}`, `2 ${blue}`],
    [`1 ${blue}`, `2 ${blue}`],
    [`1 ${blue}`],
    [],
  ]);
  // Four redos bring back both dots and the moves to 3 and 4. Three events stay undone, which the
  // next drawing must discard.
  for (const expected of steps.slice(3, -1).reverse()) {
    engine.redo();
    expect(look()).toEqual(expected);
  }
  draw(6);
  // The new dot is red: undo took the colour off the first dot, but not out of
  // engine.renderDetails.
  expect([engine.canRedo(), look()]).toEqual([false, [`4 ${blue}`, `2 ${blue}`, `6 ${red}`]]);
});

test('a colour is for what comes next, and for the selected element unless another one has been begun', () => {
  const { engine, draw, look } = openEngine();
  const first = draw(1);
  engine.editRenderDetail('color', red);
  draw(2);
  expect(look()).toEqual([`1 ${blue}`, `2 ${red}`]);

  engine.select(first);
  // This touch marks the temporary tool as begun, so the colour goes to it and passes the selected
  // dot by.
  engine.callMethodOnTemporaryTool('onTouchStart', 3, 0);
  engine.editRenderDetail('color', '#000000');
  draw(3);
  expect(look()).toEqual([`1 ${blue}`, `2 ${red}`, '3 #000000']);
});

test('no element of a photo bears the number of one on an earlier photo', () => {
  expect(openEngine().draw(1)).toBeLessThan(openEngine().draw(1));
});

test.each([
  ['a lying photo on an upright screen', { width: 4000, height: 3000 }, { x: 2000, y: 1500 }],
  ['one that is as upright', { width: 2000, height: 4000 }, { x: 1000, y: 2000 }],
  ['a very thin one', { width: 100, height: 8000 }, { x: 50, y: 4000 }],
])('the middle of the canvas is the middle of %s', async (_, size, middle) => {
  const { engine } = openEngine();
  engine.fitInto({ width: 400, height: 800 }, size);
  const [[name, x, y] = []] = (await engine.renderDeclarative(size)) as [string, number, number][];
  // For 4000 by 3000 this is max(10, 3.75) = 10. The canvas middle becomes 2000, 4000, and the
  // translation by 0, -2500 takes it to 2000, 1500.
  const scale = Math.max(size.width / 400, size.height / 800);
  expect([name, { x: 200 * scale + (x ?? 0), y: 400 * scale + (y ?? 0) }]).toEqual(['translate', middle]);
});
