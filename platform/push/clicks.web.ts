import type { PushPayload } from './contract';

/** The page that a click opens has the notification's link for its address. A page that is open already hears of it. */
export function onTrayClick(listener: (payload: PushPayload | undefined) => void): () => void {
  const container = navigator.serviceWorker;
  const receive = ({ data }: MessageEvent) => {
    if (data && 'clickedNotification' in data) listener(data.clickedNotification ?? undefined);
  };
  container?.addEventListener('message', receive);
  return () => container?.removeEventListener('message', receive);
}

let lastClick: PushPayload | undefined;
onTrayClick((payload) => {
  lastClick = payload;
});

/** One that came while the app started, before anybody could listen. It's to be asked for as one begins to listen. */
export const getStartingClick = async (): Promise<PushPayload | undefined> => lastClick;
