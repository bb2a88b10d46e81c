/*
 * Lets a developer send a test event to Facebook, Firebase or AppsFlyer, one button for each.
 * Every handler writes its outcome to the one status line, which names the event to search for and
 * replaces what stood there before.
 */
import { device } from 'platform/device';
import { socialAppEvents } from 'platform/socialAppEvents';
import { useState } from 'react';
import { appsFlyer } from 'shared/core/modules/attribution';
import { firebaseAnalytics } from 'shared/core/runtime/analytics';
import { Button, Text } from 'shared/uiKit';
import type { ScreenRecord } from 'src/navigation';
import { buildVersion } from 'src/screens/profile/buildVersion';
import { DeveloperPage } from './DeveloperPage';

/**
 * System and build are part of the name, so events from different builds can be told apart: 'ios'
 * and 12 would give `Debug_Event_ios_12`.
 */
const eventName = `Debug_Event_${device.operatingSystem}_${buildVersion}`;
const attributionEventName = 'debug_event';

/** Sends an event to each of the services outside, to be looked for over there. */
export function AdScreenComponent() {
  const [status, setStatus] = useState('');

  const sendSocialEvent = () => {
    socialAppEvents.logEvent(eventName);
    setStatus(`published Facebook event: ${eventName}`);
  };
  // Does not wait for the result: the status changes at once, and a failure goes to the console.
  const sendAnalyticsEvent = () => {
    firebaseAnalytics.logEvent(eventName).catch(console.error);
    setStatus(`published Firebase event: ${eventName}`);
  };
  const sendAttributionEvent = async () => {
    try {
      await appsFlyer.logEvent(attributionEventName, {});
    } catch (error) {
      // Returns here, or the line below would overwrite the error.
      setStatus(`Error publishing AppsFlyer event: ${error}`);
      return;
    }
    setStatus(`published AppsFlyer event: ${attributionEventName}`);
  };
  return (
    <DeveloperPage>
      <Button text="Send Facebook Event" onPress={sendSocialEvent} />
      <Button text="Send Firebase Event" onPress={sendAnalyticsEvent} />
      <Button text="Send AppsFlyer Event" onPress={sendAttributionEvent} />
      <Text>{status}</Text>
    </DeveloperPage>
  );
}

export const AdScreen: ScreenRecord = { Component: AdScreenComponent, NavigationOptions: { headerShown: true } };
