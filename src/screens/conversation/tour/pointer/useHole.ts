import { use, useEffect, useState } from 'react';
import { PagePositionContext } from 'shared/components/pagePosition';
import { type Hole, toHole } from './hole';

const MEASURING_INTERVAL = 250;

const isSame = (a: Hole | undefined, b: Hole | undefined) => JSON.stringify(a) === JSON.stringify(b);

/**
 * Where the target is, or nothing while it isn't on screen. It is followed: the keyboard that was still there at the first
 * look goes away, the phone is turned, a banner comes.
 */
export function useHole(target: string | undefined): Hole | undefined {
  const { measureElement } = use(PagePositionContext);
  const [hole, setHole] = useState<Hole>();
  useEffect(() => {
    if (!target) return;
    let isPointedAt = true;
    const measure = async () => {
      const position = await measureElement(target);
      const measured = position && toHole(position);
      if (isPointedAt) setHole((known) => (isSame(known, measured) ? known : measured));
    };
    const follow = () => void measure().catch((error) => console.error('Cannot measure', target, error));
    follow();
    const timer = setInterval(follow, MEASURING_INTERVAL);
    return () => {
      isPointedAt = false;
      clearInterval(timer);
      setHole(undefined);
    };
  }, [target, measureElement]);
  return hole;
}
