/*
 * Runs the question components against a small real store, with the backend, the tracking and the
 * attribution service mocked. Each test answers by pressing and typing as a user would, then looks
 * at what reached the mocks or the alert state. Store and mocks are shared by the whole run, so
 * calls and alerts carry over from one test to the next.
 */
import { configureStore } from '@reduxjs/toolkit';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { installAttribution } from 'platform/analytics';
import type { ComponentType } from 'react';
import { Provider } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { alertReducers } from 'shared/core/modules/alert';
import { trackEvent } from 'shared/core/runtime/analytics';
import { AskPoolAcquisitionSource } from './AskPoolAcquisitionSource';
import { AskPoolCompanyIndustry } from './AskPoolCompanyIndustry';
import { AskUserJob } from './AskUserJob';

jest.mock('platform/analytics', () => ({ installAttribution: { logEvent: jest.fn(async () => {}) } }));
jest.mock('shared/core/runtime/analytics', () => ({ trackEvent: jest.fn() }));
jest.mock('shared/core/backend/api', () => ({
  Api: { setPoolCompanyIndustry: jest.fn(), setPoolAcquisitionSource: jest.fn(), setUserJob: jest.fn() },
}));

const store = configureStore({
  reducer: {
    alert: alertReducers,
    // The workspace is a constant, so no answer ever changes it here and the question under test
    // stays on the screen after it is sent.
    pool: () => ({ pools: { acme: { id: 'acme' } }, currentLocation: { poolId: 'acme' } }),
  },
});
const ask = (Question: ComponentType) =>
  render(
    <Provider store={store}>
      <Question />
    </Provider>,
  );
const next = () => screen.getByText('next');

/**
 * `own` is the label of the free text field and `listed` the key of a ready answer. `before` holds
 * the arguments that `send` takes ahead of the answer: the workspace id for a question about the
 * workspace, nothing for the job.
 */
type Case = [name: string, Question: ComponentType, own: string, listed: string, send: jest.Mock, before: string[]];

test.each<Case>([
  ['userJob.jobs', AskUserJob, 'userJob.fillYourJob', 'siteSupervisor', jest.mocked(Api.setUserJob), []],
  [
    'poolCompanyIndustry.choices',
    AskPoolCompanyIndustry,
    'poolCompanyIndustry.fillYourCompanyIndustry',
    'construction',
    jest.mocked(Api.setPoolCompanyIndustry),
    ['acme'],
  ],
])(
  '%s: own words are sent bare, and are kept while a listed answer is chosen',
  async (texts, Question, own, listed, send, before) => {
    await ask(Question);
    // Pressed with nothing chosen, and again below with "other" chosen but no text yet. Neither
    // press may send anything.
    await fireEvent.press(next());
    await fireEvent.press(screen.getByText(`${texts}.other`));
    await fireEvent.press(next());
    expect(send).not.toHaveBeenCalled();
    await fireEvent.changeText(screen.getByLabelText(own), 'Zoo');
    await fireEvent.press(screen.getByText(`${texts}.${listed}`));
    expect(screen.queryByLabelText(own)).toBeNull();
    // Pressing it again doesn't take it back.
    await fireEvent.press(screen.getByText(`${texts}.${listed}`));
    await fireEvent.press(next());
    // With ['acme'] before it, 'construction' is expected as send('acme', 'construction'). With an
    // empty list, 'siteSupervisor' is the only argument.
    expect(send).toHaveBeenLastCalledWith(...before, listed);
    // The text field was gone while the listed answer was chosen, so 'Zoo' can only come back if
    // its state is held outside the field.
    await fireEvent.press(screen.getByText(`${texts}.other`));
    await fireEvent.press(next());
    expect(send).toHaveBeenLastCalledWith(...before, 'Zoo');
  },
);

test('only companies that build are of interest to the advertisers', () => {
  // These calls were made by the industry case above, so this test has to run after it. Both
  // 'construction' and 'Zoo' were sent there, and only the first may show up.
  expect(jest.mocked(installAttribution.logEvent).mock.calls).toEqual([
    ['onboarding_selected_company_industry_btp', { poolId: 'acme', companyIndustry: 'construction' }],
  ]);
});

test('an answer that did not arrive says so, and can be sent again', async () => {
  // Only the first call fails. The second falls back to the plain mock and goes through.
  const send = jest.mocked(Api.setPoolAcquisitionSource).mockRejectedValueOnce(new Error('offline'));
  jest.spyOn(console, 'error').mockImplementationOnce(() => {});
  await ask(AskPoolAcquisitionSource);
  await fireEvent.press(screen.getByText('poolAcquisitionSource.choices.other'));
  await fireEvent.press(next());
  expect(store.getState().alert).toMatchObject({ type: 'error', message: 'poolAcquisitionSource.couldNotUpdate' });
  await fireEvent.press(next());
  // Two presses, two calls: the failed answer was not sent again by itself, and the button was
  // ready for the second press.
  expect(send.mock.calls).toEqual([
    ['acme', ''],
    ['acme', ''],
  ]);
  expect(trackEvent).toHaveBeenLastCalledWith({
    eventName: 'Onboarding Selected Acquisition Source',
    acquisitionSource: '',
  });
});

test('whoever must name their job before the app opens hears that the answer did not arrive', async () => {
  jest.mocked(Api.setUserJob).mockRejectedValueOnce(new Error('refused'));
  jest.spyOn(console, 'error').mockImplementationOnce(() => {});
  await ask(AskUserJob);
  await fireEvent.press(screen.getByText('userJob.jobs.siteSupervisor'));
  await fireEvent.press(next());
  // The alert of the test before is still in the store, so the message is what tells this failure
  // from that one.
  expect(store.getState().alert).toMatchObject({ type: 'error', message: 'userJob.couldNotUpdate' });
});
