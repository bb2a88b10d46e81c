import { tabs } from 'platform/tabs';
import { buffers, channel } from 'redux-saga';
import { takeLeading } from 'typed-redux-saga';

/** For what another tab of the browser has left when it ended: it mustn't wait for the next start while this one is open. */
export function* takeEndedTabs(takeUpLeft: () => Generator) {
  const endings = channel<true>(buffers.sliding(1));
  tabs.onOtherEnded(() => endings.put(true));
  yield* takeLeading(endings, function* () {
    try {
      yield* takeUpLeft();
    } catch (error) {
      console.error('Cannot take up what another tab has left', error);
    }
  });
}
