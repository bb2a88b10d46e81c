/*
 * Checks the links that open a form in another app, with the environment and the device mocked so
 * that only the project id and the arguments matter.
 */
import { buildDaxiumLink, buildKizeoLink } from './formLinks';

/**
 * Jest lifts the mocks above this line and allows their factories outside variables only with the
 * prefix `mock`. It's read at each call, so every case can set its own.
 */
let mockProjectId = '';
jest.mock('shared/core/runtime/environment', () => ({
  getEnvironment: () => ({ FIREBASE: { APP_CONFIG: { projectId: mockProjectId } } }),
}));
jest.mock('shared/core/runtime/device', () => ({ getAppDeepLinkIdentifier: () => 'app.zelfor.client://' }));

const sender = { poolId: 'acme', roomId: 'site', userId: 'ann' };

test.each([
  ['zelfor-prod', 'zelfor_id'],
  ['zelfor-dev', 'zelfor_id_dev'],
  ['somebody-elses', 'zelfor_id_sandbox'],
])('a form opened from %s says in %s who sends it, and knows the way back', (projectId, field) => {
  mockProjectId = projectId;
  const wayBack = 'app.zelfor.client%3A%2F%2Fconversations%2Fsite%3FkizeoFormId%3D7%26kizeoDataId%3D__ID__';
  expect(buildKizeoLink('7', sender)).toBe(`kizeoforms://--/forms/7?${field}=ann%40site&_cb=${wayBack}`);
});

test.each(['visit@12', 'visit@12@3'])('the id of %s in the other app is its second part', (formId) => {
  expect(buildDaxiumLink(formId, sender)).toBe('daxium-air://editor/create/12?zelfor_id=acme@ann@site');
});
