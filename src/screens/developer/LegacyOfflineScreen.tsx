/*
 * Writes the state of the message queue as plain text that can be selected and copied. Both parts
 * come from the store, so the page follows along while messages are sent.
 */
import { shallowEqual, useSelector } from 'react-redux';
import {
  getSendingQueue,
  type OfflineMessage,
  type OfflineMessageState,
  selectOfflineMessage,
  selectOwnQueue,
} from 'shared/core/modules/offlineMessage';
import { Text } from 'shared/uiKit';
import type { ScreenRecord } from 'src/navigation';
import { DeveloperPage } from './DeveloperPage';
import { writeValue } from './writeValue';

/**
 * Shows the first two messages to be sent and the first with an error. Where there is none,
 * `writeValue` gets undefined, so each label keeps its line.
 */
function describeQueue(queue: readonly OfflineMessage[]): string {
  const sendingQueue = getSendingQueue(queue);
  return [
    `Message queue: ${queue.length}`,
    `Sending queue: ${sendingQueue.length}`,
    `Sending Message[0]: ${writeValue(sendingQueue[0])}`,
    `Sengind Message[1]: ${writeValue(sendingQueue[1])}`,
    `Error Message[0]: ${writeValue(queue.find(({ hasError }) => hasError))}`,
    '',
  ].join('\n');
}

function describeActions({ lastActions }: OfflineMessageState): string {
  const paragraphs = lastActions.map(({ date, action }) => {
    // The cast only tells the compiler what to expect; nothing checks the shape at run time.
    const { type, payload } = action as { type: string; payload?: unknown };
    return `${new Date(date).toLocaleString()} ${type} ${writeValue(payload)}`;
  });
  return `Last actions:\n${paragraphs.join('\n\n')}\n`;
}

/** What the signed-in user has waiting, and what became of messages of late. */
export function LegacyOfflineScreenComponent() {
  // `shallowEqual` compares the entries one by one, so a new array with the same messages does not
  // draw the page again.
  const queue = useSelector(selectOwnQueue, shallowEqual);
  const offlineMessage = useSelector(selectOfflineMessage);
  return (
    <DeveloperPage>
      <Text selectable>{describeQueue(queue)}</Text>
      <Text selectable>{describeActions(offlineMessage)}</Text>
    </DeveloperPage>
  );
}

export const LegacyOfflineScreen: ScreenRecord = { Component: LegacyOfflineScreenComponent };
