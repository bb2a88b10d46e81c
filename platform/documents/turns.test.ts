/*
 * Fake time makes the pauses between answers and questions exact.
 */
import { noteQuestion, untilOthersAreAnswered } from './turns';

test('a long list waits for as long as one answer leads to the next question', async () => {
  jest.useFakeTimers();
  const begin = jest.fn();
  void untilOthersAreAnswered().then(begin);
  for (let question = 0; question < 5; question += 1) {
    const answered = noteQuestion();
    await jest.advanceTimersByTimeAsync(130);
    answered();
    // The check every 250 ms finds the last answer only 120 ms old, too fresh to count as quiet.
    await jest.advanceTimersByTimeAsync(120);
  }
  expect(begin).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(500);
  expect(begin).toHaveBeenCalled();
});
