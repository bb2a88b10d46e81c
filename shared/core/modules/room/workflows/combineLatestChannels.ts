import { type Channel, channel, END, type EventChannel } from 'redux-saga';

type Delivered = NonNullable<unknown> | null;

/**
 * Joins live channels into one, which gives the latest value of each once all have delivered, and again with every
 * further value. Errors pass at once, and the end of one channel is the end. Closing the joined channel leaves the
 * others open.
 */
export function combineLatestChannels<Values extends readonly Delivered[]>(
  ...channels: { readonly [Index in keyof Values]: EventChannel<Values[Index]> }
): Channel<Values> {
  const combined = channel<Values>();
  const delivered = new Set<EventChannel<Delivered>>();
  let latest: readonly Delivered[] = [];
  let isClosed = false;

  function takeNext(input: EventChannel<Delivered>, index: number): void {
    input.take((value) => {
      if (isClosed) return;
      if (value === END) {
        isClosed = true;
        combined.put(END);
        return;
      }
      if (value instanceof Error) {
        combined.put(value as unknown as Values);
      } else {
        delivered.add(input);
        latest = Object.assign([...latest], { [index]: value });
        if (delivered.size === channels.length) combined.put(latest as Values);
      }
      takeNext(input, index);
    });
  }
  channels.forEach(takeNext);
  return combined;
}
