import { useEffect, useMemo, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { secondaryHttpClient } from 'shared/core/backend/secondaryHttpClient';
import { i18n } from 'shared/core/localisation';
import { showError } from 'shared/core/modules/alert';
import { selectNetwork } from 'shared/core/modules/app';

const TIMEOUT_MS = 30_000;
/** A map can't draw more without keeping people waiting. In characters. */
const MOST = 10_000_000;

type Problem = 'invalidDocument' | 'networkError' | 'notFound' | 'tooLarge';
/** Without a text, there is nothing to draw. */
type Read = { url: string; text?: string; problem?: Problem };

async function readOverlay(url: string): Promise<Read> {
  let text: string;
  try {
    const response = await secondaryHttpClient.request({ url, timeoutMs: TIMEOUT_MS });
    if (!response.ok) return { url, problem: 'notFound' };
    text = await response.text();
  } catch (error) {
    console.error('Cannot load a map overlay', error);
    return { url, problem: 'networkError' };
  }
  if (text.length > MOST) return { url, problem: 'tooLarge' };
  // Such files are often zipped, and a page that says "not found" comes as text too.
  return /<(\w+:)?kml[\s>]/i.test(text.slice(0, 4096)) ? { url, text } : { url, problem: 'invalidDocument' };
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

/** The documents behind such addresses, as far as they can be drawn. Of the others people are told. */
export function useOverlayDocuments(source: string | undefined): readonly string[] {
  const dispatch = useDispatch();
  /** By address. Of what can't be drawn people are told once, so that's known too. */
  const known = useRef<ReadonlyMap<string, Read>>(new Map());
  const [overlays, setOverlays] = useState<readonly Read[]>([]);
  const isWaiting = useRef(false);
  const attempt = useAttempts(isWaiting);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt reads the same addresses.
  useEffect(() => {
    let isOutdated = false;
    const before = known.current;
    const reading = (source?.split(',') ?? []).map((url) => before.get(url) ?? readOverlay(url));
    Promise.all(reading).then((read) => {
      if (isOutdated) return;
      const settled = read.filter(({ problem }) => problem !== 'networkError');
      isWaiting.current = settled.length < read.length;
      known.current = new Map(settled.map((each) => [each.url, each]));
      setOverlays(settled);
      const failed = read.find(({ url, problem }) => problem && !before.has(url));
      if (!failed) return;
      const [title, message] = ['cannotSetOverlay', `errors.${failed.problem}`].map((key) =>
        i18n.t(`importMapOverlay.${key}`),
      );
      dispatch(showError({ title, message }));
    });
    return () => {
      isOutdated = true;
    };
  }, [source, attempt, dispatch]);
  return useMemo(() => overlays.flatMap(({ text }) => text ?? []), [overlays]);
}
