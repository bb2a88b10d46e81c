import { useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { secondaryHttpClient } from 'shared/core/backend/secondaryHttpClient';
import { i18n } from 'shared/core/localisation';
import { showError } from 'shared/core/modules/alert';
import { selectNetwork } from 'shared/core/modules/app';

const TIMEOUT_MS = 30_000;
/** A map can't draw more without keeping people waiting. In characters. */
const MOST = 10_000_000;

type Problem = 'invalidDocument' | 'networkError' | 'notFound' | 'tooLarge';
type Read = { text: string } | { problem: Problem };

/** What was read before, by address: a file never changes. */
const known = new Map<string, string>();

async function readOverlay(url: string): Promise<Read> {
  let text = known.get(url);
  if (text === undefined) {
    try {
      const response = await secondaryHttpClient.request({ url, timeoutMs: TIMEOUT_MS });
      if (!response.ok) return { problem: 'notFound' };
      text = await response.text();
    } catch (error) {
      console.error('Cannot load a map overlay', error);
      return { problem: 'networkError' };
    }
  }
  if (text.length > MOST) return { problem: 'tooLarge' };
  // Such files are often zipped, and a page that says "not found" comes as text too.
  if (!/<(\w+:)?kml[\s>]/i.test(text.slice(0, 4096))) return { problem: 'invalidDocument' };
  known.set(url, text);
  return { text };
}

/** The documents behind such addresses, as far as they can be drawn. Of the others people are told. */
export function useOverlayDocuments(source: string | undefined): readonly string[] {
  const dispatch = useDispatch();
  const [documents, setDocuments] = useState<readonly string[]>([]);
  const { isInternetReachable } = useSelector(selectNetwork);
  const isWaiting = useRef(false);
  const [attempt, setAttempt] = useState(0);
  useEffect(() => {
    if (isInternetReachable && isWaiting.current) setAttempt((before) => before + 1);
  }, [isInternetReachable]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt reads the same addresses.
  useEffect(() => {
    let isOutdated = false;
    Promise.all((source?.split(',') ?? []).map(readOverlay)).then((read) => {
      if (isOutdated) return;
      setDocuments(read.flatMap((each) => ('text' in each ? each.text : [])));
      const failed = read.find((each) => 'problem' in each);
      isWaiting.current = failed?.problem === 'networkError';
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
  return documents;
}
