/**
 * Components are tested without a phone. Its parts do nothing unless a test puts something else in their place, by a
 * `jest.mock` of its own.
 */
jest.mock('platform/audioPlayer', () => ({}));
jest.mock('platform/audioRecorder', () => ({}));
jest.mock('platform/contacts', () => ({}));
jest.mock('platform/documents', () => ({}));
jest.mock('platform/foregroundService', () => ({}));
jest.mock('platform/identity', () => ({ identity: { onIdentityChange: () => () => {}, currentIdentity() {} } }));
jest.mock('platform/network', () => ({ reachability: { onReport: () => () => {} } }));
jest.mock('platform/permissions', () => ({ devicePermissions: {} }));
jest.mock('platform/pictureCanvas', () => ({ usePictureCanvas: () => ({}) }));
jest.mock('platform/push', () => ({}));
jest.mock('platform/sharing', () => ({}));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));
jest.mock('@shopify/flash-list', () => ({}));
