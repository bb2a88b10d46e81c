/*
 * Checks through rendered Pressables which taps count when something new comes under the finger.
 * The history of taps lives in the hastyTap module and carries over from one test to the next:
 * clearing the mocks leaves it as it is.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { SlideIn } from '../motion';
import { noteArrival } from './hastyTap';
import { Pressable } from './Pressable';

const ask = jest.fn();
const confirm = jest.fn();

afterEach(jest.clearAllMocks);

function Deletion() {
  const [isAsking, setAsking] = useState(false);
  const press = () => {
    setAsking(true);
    ask();
  };
  return (
    <>
      <Pressable onPress={press}>
        <Text>Delete</Text>
      </Pressable>
      <SlideIn visible={isAsking}>
        <Pressable onPress={confirm}>
          <Text>Yes</Text>
        </Pressable>
      </SlideIn>
    </>
  );
}

/**
 * The name serves as currentTarget, since isHastyTap only asks whether two targets are the same.
 * pageX must not be 0, or the press would count as one without a place, which is never hasty.
 */
const tap = (name: string, pageY: number, timestamp: number) =>
  fireEvent.press(screen.getByText(name), { currentTarget: name, nativeEvent: { pageX: 100, pageY, timestamp } });

// Each tap is measured from the one before it: 1300 is 300 ms after the first but only 150 after
// the second, so it is still too early. At 1900 the pause is 600.
test('a question is answered neither by the second nor the third tap of a hasty finger, but by the next one', async () => {
  await render(<Deletion />);
  await tap('Delete', 100, 1000);
  await tap('Yes', 106, 1150);
  await tap('Yes', 104, 1300);
  expect(confirm).not.toHaveBeenCalled();
  await tap('Yes', 104, 1900);
  // What stays in place counts every tap.
  await tap('Yes', 104, 2000);
  expect(confirm).toHaveBeenCalledTimes(2);
});

test('what was there before takes every tap until something else lies over it', async () => {
  await render(<Deletion />);
  await tap('Delete', 100, 9000);
  await tap('Delete', 100, 9100);
  expect(ask).toHaveBeenCalledTimes(2);
  await tap('Yes', 100, 9200);
  expect(confirm).not.toHaveBeenCalled();
});

// From 100 to 160 are 60 pixels, more than the 24 of one movement, so the short 150 ms don't
// matter.
test('a quick tap elsewhere is an answer', async () => {
  await render(<Deletion />);
  await tap('Delete', 100, 5000);
  await tap('Yes', 160, 5150);
  expect(confirm).toHaveBeenCalledTimes(1);
});

// 350 ms would be late enough for a panel with its 250, but not for a screen with its 400. The
// last tap comes 450 ms after the one before.
test('a screen that slides under the finger is not pressed by its second tap', async () => {
  await render(<Deletion />);
  await tap('Delete', 100, 12_000);
  noteArrival('screen');
  await tap('Yes', 100, 12_350);
  expect(confirm).not.toHaveBeenCalled();
  await tap('Yes', 100, 12_800);
  expect(confirm).toHaveBeenCalledTimes(1);
});
