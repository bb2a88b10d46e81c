import type { PushPayload } from './contract';

/** The page that a click opens has the notification's link for its address. */
export const getStartingClick = async (): Promise<PushPayload | undefined> => undefined;

export function onTrayClick(listener: (payload: PushPayload | undefined) => void): () => void {
  const container = navigator.serviceWorker;
  const receive = ({ data }: MessageEvent) => {
    if (data && 'clickedNotification' in data) listener(data.clickedNotification ?? undefined);
  };
  container?.addEventListener('message', receive);
  return () => container?.removeEventListener('message', receive);
}
