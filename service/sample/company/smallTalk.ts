/*
 * Makes up short exchanges between people on a building site. Each topic is a function that turns
 * a set of drawn values into a few lines of talk. A call of chat picks a topic, draws all the
 * values, whether that topic uses them or not, and returns the finished exchange. Nothing is kept
 * between calls, so variety comes from the random source alone.
 */
import type { Random } from '../../random';
import { type Exchange, photo, say } from './lines';
import type { StaffId } from './staff';

/**
 * The values a topic may use. Three people come from the crew and differ from one another, so a
 * topic can let them answer or react to each other.
 */
type Slots = { a: StaffId; b: StaffId; c: StaffId; flat: number; hour: string; count: number; look: number };

/**
 * A topic takes just the slots it needs. Where it names somebody outright, as with emma, that
 * person is not in the crew and so cannot also be speaking as a or b. Sums within a text shift the
 * drawn range: count runs from 2 to 24, so count + 40 gives a wind of 42 to 64 km/h.
 */
const topics: readonly ((slots: Slots) => Exchange)[] = [
  ({ a, b, flat }) => [
    say(a, `Flat ${flat}: the plasterboard is up, ready for the cables.`),
    say(b, 'Good, I start there after lunch.'),
  ],
  ({ a, b, count, hour }) => [
    say(a, `We need ${count} more bags of tile adhesive.`),
    say(b, `Ordered. They come at ${hour}.`),
    say(a, 'Perfect, thanks 🙏'),
  ],
  ({ a, b, flat, look }) => [
    photo(a, 'crack', look, `Flat ${flat}, wall of the living room.`),
    say(b, 'Only the plaster, not the wall behind. I fill it tomorrow.', { answers: 1 }),
  ],
  ({ a, b, hour }) => [
    say(a, `Who has the key of the container? I can't get at the drills.`),
    say(b, `Me, sorry! I'm back at ${hour}.`),
    say(a, '😅'),
  ],
  ({ a, b, c, hour }) => [
    say(a, `Concrete lorry is here at ${hour}. Please keep the gate free.`, { reactions: { [b]: '👍', [c]: '👍' } }),
  ],
  ({ a, b, flat }) => [
    say(a, `The bathroom door of flat ${flat} opens the wrong way round.`),
    say(b, 'It is drawn like that on the plan. @emma, is that on purpose?'),
    say('emma', 'No, my mistake. Please hang it the other way, I correct the drawing.', { answers: 2 }),
    say(a, 'Will do.'),
  ],
  ({ a, look, count }) => [photo(a, 'tiling', look, `${count} m² done today.`, { reactions: { marco: '💪' } })],
  ({ a, b, count }) => [
    say(a, `Water is off in staircase B for about ${count + 10} minutes.`),
    say(b, 'Ok, I tell the painters.'),
    say(a, 'Back on.'),
  ],
  ({ a, b, look }) => [
    photo(a, 'delivery', look, 'Bricks have arrived. Where do you want them?'),
    say(b, 'Behind the crane please, not on the road.', { answers: 1 }),
  ],
  ({ a, b, c, hour }) => [
    say(a, `Site visit with the insurance at ${hour} tomorrow. Helmets on, everybody.`),
    say(b, 'Noted.'),
    say(c, 'I clear up the ground floor first thing.'),
  ],
  ({ a, b, flat }) => [say(a, `Is flat ${flat} ready to be painted?`), say(b, 'One more day to dry.')],
  ({ a, look }) => [photo(a, 'site', look, 'This morning from the street.')],
  ({ a, b, count }) => [
    say(a, `Wind is at ${count + 40} km/h up here, I stop the crane until it calms down.`),
    say(b, 'Right decision. We go on inside.', { answers: 1 }),
  ],
  ({ a, b, flat, look }) => [
    photo(a, 'wiring', look, `Board of flat ${flat} is connected and tested.`),
    say(b, 'Very tidy 👌'),
  ],
  ({ a, b }) => [say(a, 'Coffee?'), say(b, 'Always. ☕')],
  ({ a, b, flat, hour }) => [
    say(a, `Radiator in flat ${flat} leaks at the valve.`),
    say(b, `I look at it at ${hour}. Put a bucket under it until then, please.`),
    say(a, 'Done.'),
    say(b, 'New seal is in. Dry again.'),
  ],
  ({ a, b }) => [
    say(a, `@${b} can you lend me somebody for an hour? The windows are heavier than I thought.`),
    say(b, 'On the way.'),
  ],
  ({ a, count }) => [say(a, `${count} skips collected, two empty ones are at the gate.`)],
];

/**
 * The offsets in chat reach 6, so there must be at least seven names here. With six, an offset of
 * 6 would lead back to the first speaker.
 */
const crew: readonly StaffId[] = ['marco', 'luc', 'priya', 'jonas', 'sofia', 'karim', 'hannah'];

/** What a site's crew writes on any day. */
export function chat(random: Random): Exchange {
  const first = random.between(0, crew.length - 1);
  // Counts on from the first speaker and wraps round at the end. With first at 5, a is karim,
  // offset 3 gives index 1, luc, and offset 4 gives index 2, priya.
  const member = (at: number) => crew[(first + at) % crew.length] as StaffId;
  // The ranges 1 to 3 and 4 to 6 do not overlap, which keeps a, b and c apart without drawing
  // again. The properties are evaluated from top to bottom, so moving one changes the order in
  // which values are drawn.
  return random.pick(topics)({
    a: member(0),
    b: member(random.between(1, 3)),
    c: member(random.between(4, 6)),
    flat: random.between(1, 36),
    hour: `${random.between(8, 16)}:${random.pick(['00', '15', '30', '45'])}`,
    count: random.between(2, 24),
    look: random.between(0, 8),
  });
}
