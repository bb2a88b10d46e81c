import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { Pressable } from './Pressable';

const confirm = jest.fn();
let now = 0;
beforeEach(() => {
  confirm.mockClear();
  now += 60_000;
});

const Button = ({ name, onPress }: { name: string; onPress: () => void }) => (
  <Pressable onPress={onPress}>
    <Text>{name}</Text>
  </Pressable>
);

function Deletion() {
  const [isAsking, setAsking] = useState(false);
  return (
    <>
      <Button name="Delete" onPress={() => setAsking(true)} />
      {isAsking && <Button name="Yes" onPress={confirm} />}
    </>
  );
}

const tap = (name: string, pageY: number, timestamp: number) =>
  fireEvent.press(screen.getByText(name), { nativeEvent: { pageX: 100, pageY, timestamp } });

test.each([
  ['the second tap of a hasty finger', 150, 106, 0],
  ['an answer to the question', 600, 106, 1],
  ['a quick tap elsewhere', 150, 160, 1],
])('what the first tap has brought, then %s', async (_, gap, pageY, presses) => {
  await render(<Deletion />);
  await tap('Delete', 100, now);
  await tap('Yes', pageY, now + gap);
  expect(confirm).toHaveBeenCalledTimes(presses);
});

test('a third tap does no more than the second, and one element counts them all', async () => {
  const count = jest.fn();
  await render(
    <>
      <Button name="Plus" onPress={count} />
      <Button name="Yes" onPress={confirm} />
    </>,
  );
  for (const at of [now, now + 100, now + 200]) await tap('Plus', 100, at);
  for (const at of [now + 300, now + 400]) await tap('Yes', 100, at);
  expect(count).toHaveBeenCalledTimes(3);
  expect(confirm).not.toHaveBeenCalled();
});
