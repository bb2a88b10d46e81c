/*
 * Runs the permission requester against a simulated device, once through buttons that ask for a
 * permission and once through a component wrapped with withPermissionRequester. The simulation
 * replaces two methods of the shared devicePermissions object while the module loads, before a
 * story renders. Answers are remembered in statuses, which outlives a story, so what was granted
 * in one is still granted in the other until the page reloads.
 */
import { configureStore } from '@reduxjs/toolkit';
import { devicePermissions, type PermissionStatus, type PermissionType } from 'platform/permissions';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { Provider } from 'react-redux';
import {
  PermissionRequesterContextProvider,
  usePermissionRequester,
  withPermissionRequester,
} from 'shared/components/permissionRequester';
import { appReducers } from 'shared/core/modules/app';
import { globalPermissionRequester } from 'shared/core/runtime/globalPermissionRequester';
import { Button, PortalHost, PortalProvider, Text } from 'shared/uiKit';

const types: readonly PermissionType[] = [
  'notification',
  'camera',
  'location',
  'photo_library',
  'audio_recording',
  'read_contacts',
];

/** A phone that grants what it is asked for, but the place, and whose questions about the camera fail. */
const statuses: Partial<Record<PermissionType, PermissionStatus>> = { read_contacts: 'unavailable' };
// Patches the object in place instead of passing a fake, so code that imports the same
// devicePermissions gets these methods as well.
Object.assign(devicePermissions, {
  async statusOf(type: PermissionType) {
    // Inside an async method this becomes a rejected promise, not an exception at the call.
    if (type === 'camera') throw new Error('The camera service has crashed');
    // A type that has not been requested yet counts as denied; read_contacts starts out as
    // unavailable.
    return statuses[type] ?? 'denied';
  },
  async request(type: PermissionType) {
    // The answer stays open for 300 ms, long enough for a second request to begin before the first
    // has settled.
    await new Promise((resolve) => setTimeout(resolve, 300));
    // Stored before it is returned, so a later statusOf agrees with this answer: location turns
    // from denied to blocked.
    statuses[type] = type === 'location' ? 'blocked' : 'granted';
    return statuses[type];
  },
});

const store = configureStore({ reducer: { app: appReducers } });
/** Has a portal host of its own, where the sheets find the store. */
const Frame = ({ children }: { children: ReactNode }) => (
  <Provider store={store}>
    <PortalProvider>
      <PermissionRequesterContextProvider>{children}</PermissionRequesterContextProvider>
      <PortalHost />
    </PortalProvider>
  </Provider>
);

function Requests() {
  const request = usePermissionRequester();
  const [answers, setAnswers] = useState<readonly string[]>([]);
  const ask = async (type: PermissionType) => {
    const status = await request(type, 'take-picture');
    // Appends through an updater because requests can overlap; an answer that arrives late must
    // not drop one written meanwhile. If the request rejects, nothing is appended.
    setAnswers((earlier) => [...earlier, `${type}:${status}`]);
  };
  return (
    <View style={{ flex: 1, padding: 16, gap: 12 }}>
      <Text id="answers">{answers.join(' ')}</Text>
      {types.map((type) => (
        <Button key={type} id={type} text={type} onPress={() => void ask(type)} />
      ))}
      <Button
        id="both"
        text="camera, then microphone"
        onPress={() => {
          // Neither call is awaited, so the second starts while the first is pending. One goes
          // through the hook and the other through the global requester, and the answers are
          // listed in the order they settle.
          void ask('camera');
          void globalPermissionRequester
            .request('audio_recording', 'conversation-press-record-audio-message')
            .then((status) => setAnswers((earlier) => [...earlier, `audio_recording:${status}`]));
        }}
      />
    </View>
  );
}

const Preferences = withPermissionRequester(
  () => <Text id="preferences">Preferences</Text>,
  'notification',
  'notification-preferences',
  { flex: 1, paddingHorizontal: 16, paddingBottom: 16 },
);

export const stories = {
  requests: () => (
    <Frame>
      <Requests />
    </Frame>
  ),
  inline: () => (
    <Frame>
      <Preferences />
    </Frame>
  ),
};
