/*
 * Feeds two hand-driven channels into the joined one and checks everything that comes out, in
 * order.
 */
import { END, eventChannel } from 'redux-saga';
import { combineLatestChannels } from './combineLatestChannels';

const open = () => {
  // Replaced as soon as the channel is created, since it subscribes at once.
  let deliver: (value: string | Error | typeof END) => void = () => {};
  const channel = eventChannel<string>((emit) => {
    deliver = emit as typeof deliver;
    return () => {};
  });
  return { channel, deliver: (value: string | Error | typeof END) => deliver(value) };
};

test('the latest values come together, errors at once, and one end ends all', () => {
  const [room, view] = [open(), open()];
  const combined = combineLatestChannels<readonly [string, string]>(room.channel, view.channel);
  const taken: unknown[] = [];
  // A take receives a single value, so each one asks for the next until the end.
  const takeNext = () =>
    combined.take((value) => {
      taken.push(value);
      if (value !== END) takeNext();
    });
  takeNext();

  const failure = new Error('refused');
  room.deliver('a');
  room.deliver('b');
  view.deliver(failure);
  view.deliver('1');
  view.deliver('2');
  room.deliver('c');
  // 'a' is missing because 'b' replaced it before the second channel had given a value.
  expect(taken).toEqual([failure, ['b', '1'], ['b', '2'], ['c', '2']]);
  room.deliver(END);
  view.deliver('3');
  expect(taken.slice(4)).toEqual([END]);
});
