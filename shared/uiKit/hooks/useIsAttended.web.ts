import { useEffect, useState } from 'react';

/** Whoever reads along touches the mouse now and then. */
const PATIENCE_MS = 60_000;

/** Somebody has also just brought the tab to the front. */
const signsOfLife = ['pointermove', 'pointerdown', 'wheel', 'keydown', 'visibilitychange'] as const;

/** The screen of a computer stays on for long after its user has left, and what comes then is before nobody's eyes. */
export function useIsAttended(): boolean {
  const [isAttended, setAttended] = useState(true);
  useEffect(() => {
    if (!matchMedia('(hover: hover)').matches) return;
    let timer: ReturnType<typeof setTimeout>;
    const noteLife = () => {
      clearTimeout(timer);
      timer = setTimeout(() => setAttended(false), PATIENCE_MS);
      setAttended(true);
    };
    noteLife();
    const options = { capture: true, passive: true };
    for (const sign of signsOfLife) window.addEventListener(sign, noteLife, options);
    return () => {
      clearTimeout(timer);
      for (const sign of signsOfLife) window.removeEventListener(sign, noteLife, options);
    };
  }, []);
  return isAttended;
}
