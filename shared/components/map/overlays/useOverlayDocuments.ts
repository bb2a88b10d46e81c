import { type Drawing, readKml } from 'platform/mapView';
import { useEffect, useMemo, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { secondaryHttpClient } from 'shared/core/backend/secondaryHttpClient';
import { i18n } from 'shared/core/localisation';
import { showError } from 'shared/core/modules/alert';
import { selectNetwork } from 'shared/core/modules/app';
import { useSwitchOff } from './useSwitchOff';

const TIMEOUT_MS = 30_000;
/** A map can't draw more without keeping people waiting. In characters. */
const MOST = 10_000_000;

type Problem = 'invalidDocument' | 'invalidRequest' | 'networkError' | 'notFound' | 'tooLarge';
type Read = { url: string; drawing?: Drawing; problem?: Problem };

async function readOverlay(url: string): Promise<Read> {
  let text: string;
  try {
    const response = await secondaryHttpClient.request({ url, timeoutMs: TIMEOUT_MS });
    // One that the server can't hand out right now isn't gone.
    if (!response.ok) return { url, problem: response.status === 404 ? 'notFound' : 'invalidRequest' };
    text = await response.text();
  } catch (error) {
    console.error('Cannot load a map overlay', error);
    return { url, problem: 'networkError' };
  }
  if (text.length > MOST) return { url, problem: 'tooLarge' };
  // Such files are often zipped, and a page that says "not found" comes as text too.
  const drawing = await readKml(text);
  return drawing.features.length > 0 ? { url, drawing } : { url, problem: 'invalidDocument' };
}

/** Changes when the network comes back and `isWaiting` for it. */
function useAttempts(isWaiting: { readonly current: boolean }): number {
  const { isInternetReachable } = useSelector(selectNetwork);
  const [attempt, setAttempt] = useState(0);
  useEffect(() => {
    if (isInternetReachable && isWaiting.current) setAttempt((before) => before + 1);
  }, [isInternetReachable, isWaiting]);
  return attempt;
}

/** What the documents behind such addresses draw. What can't be drawn is switched off again, and people are told. */
export function useOverlayDocuments(source: string | undefined): readonly Drawing[] {
  const dispatch = useDispatch();
  const switchOff = useSwitchOff();
  /** By address. */
  const known = useRef<ReadonlyMap<string, Read>>(new Map());
  const [overlays, setOverlays] = useState<readonly Read[]>([]);
  const isWaiting = useRef(false);
  const attempt = useAttempts(isWaiting);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt reads the same addresses.
  useEffect(() => {
    let isOutdated = false;
    const reading = (source?.split(',') ?? []).map((url) => known.current.get(url) ?? readOverlay(url));
    Promise.all(reading).then((read) => {
      if (isOutdated) return;
      const drawn = read.filter(({ drawing }) => drawing);
      known.current = new Map(drawn.map((each) => [each.url, each]));
      setOverlays(drawn);
      isWaiting.current = read.some(({ problem }) => problem === 'networkError');
      const failed = read.find(({ problem }) => problem);
      if (!failed) return;
      const [title, message] = ['cannotSetOverlay', `errors.${failed.problem}`].map((key) =>
        i18n.t(`importMapOverlay.${key}`),
      );
      dispatch(showError({ title, message }));
      switchOff(read.filter(({ problem }) => problem && problem !== 'networkError').map(({ url }) => url));
    });
    return () => {
      isOutdated = true;
    };
  }, [source, attempt, dispatch, switchOff]);
  return useMemo(() => overlays.flatMap(({ drawing }) => drawing ?? []), [overlays]);
}
