/*
 * Feeds the dummies from Firestore into the store while somebody is subscribed. A channel turns
 * the deliveries into values that the saga takes one by one and passes on as a record by id.
 */
import { buffers, type EventChannel, eventChannel } from 'redux-saga';
import { put, spawn, take } from 'typed-redux-saga';
import { Firestore } from '../../backend/documents';
import type { Dummy } from '../../domain/dummy';
import { takeCounted } from '../../runtime/sagaHelpers';
import { DummyActions } from './actions';
import { DummyStateActions } from './offlineBundle';

type DummyChannel = EventChannel<Dummy[]>;

const openChannel = (): DummyChannel =>
  // Each delivery carries all of them.
  eventChannel<Dummy[]>((emit) => Firestore.subscribeToDummies(emit), buffers.sliding(1));

function* followDummiesSaga(registerChannel: (channel: DummyChannel) => void) {
  console.log('Subscribe');
  const channel = openChannel();
  // Handed over before the first take, which may wait long, so that unsubscribing can close the
  // channel. Closing it also ends the endless loop below.
  registerChannel(channel);
  for (;;) {
    const dummies = yield* take(channel);
    yield* put(DummyStateActions.receive(Object.fromEntries(dummies.map((dummy) => [dummy.id, dummy]))));
  }
}

export function* subscribeToDummiesSaga() {
  yield* takeCounted(DummyActions.subscribe, DummyActions.unsubscribe, followDummiesSaga, (channel?: DummyChannel) =>
    channel?.close(),
  );
}

export function* dummySaga() {
  yield* spawn(subscribeToDummiesSaga);
}
