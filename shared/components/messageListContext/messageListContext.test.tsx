/*
 * Checks that a highlight comes and goes by itself, and that the same message can be highlighted
 * twice in a row. The component notes what it sees at each render.
 */
import { act, render } from '@testing-library/react-native';
import { useMeshContext } from 'shared/uiKit/hooks';
import { MessageListContext, useMessageListContext } from '.';

let highlight: (messageId: string) => void;
const seen: boolean[] = [];

function Message() {
  seen.push(useMeshContext(MessageListContext, ({ highlightedMessage }) => highlightedMessage === 'a'));
  highlight = useMeshContext(MessageListContext, ({ highlightMessage }) => highlightMessage);
  return null;
}
/**
 * Created once, so that a render of `App` alone doesn't render it again; only a change of what it
 * selects does.
 */
const message = <Message />;
const App = () => <MessageListContext value={useMessageListContext()}>{message}</MessageListContext>;

test('a message is highlighted for a moment, each time it is asked for', async () => {
  await render(<App />);
  for (const id of ['a', 'a', 'b']) {
    await act(async () => highlight(id));
    await act(() => new Promise((resolve) => setTimeout(resolve, 5)));
  }
  // Each "a" adds true and then false. "b" adds nothing, because the selected comparison stays
  // false.
  expect(seen).toEqual([false, true, false, true, false]);
});
