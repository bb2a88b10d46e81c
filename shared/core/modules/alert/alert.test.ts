/*
 * Runs actions through the real reducer: the later toast replaces the earlier, the extra
 * isPersistent is dropped, and hiding leaves an empty record.
 */
import { alertReducers, hideAlert, showError, showSuccess } from '.';

test('there is one toast at a time, with its two texts', () => {
  const text = { title: 'Saved', message: 'All of it', isPersistent: true };
  const shown = [showError({ title: 'Failed' }), showSuccess(text)].reduce(alertReducers, {});
  expect(shown).toEqual({ type: 'success', title: 'Saved', message: 'All of it' });
  expect(alertReducers(shown, hideAlert())).toEqual({});
});
