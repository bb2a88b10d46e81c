/*
 * Holds one engine for the life of the component, resumed from the kept draft if there is one, and
 * hands its events, canvas size and unfinished text back to be kept as they change.
 */
import { useCallback, useEffect, useState } from 'react';
import { useBegun } from 'shared/core/modules/draft';
import { useRender } from 'shared/uiKit/hooks';
import { type Drawing, Engine } from './engine';
import { getDrawingId } from './getDrawingId';
import { AVAILABLE_PLUGINS, Pen, Text } from './tools';

/** Whoever was drawing on this photo when something took it off the screen goes on with what they had drawn. */
export function useKeptEngine(photo: string) {
  const rerender = useRender();
  const { begun, keep } = useBegun<Drawing>(getDrawingId(photo));
  const [engine] = useState(() => {
    const created = new Engine(rerender, Pen);
    if (begun) created.resume(begun, AVAILABLE_PLUGINS);
    return created;
  });
  useEffect(() => {
    // The pen comes first, as resuming a text may select the text tool, which the pen would
    // otherwise replace.
    engine.selectTool(Pen);
    Text.resume(engine);
  }, [engine]);
  const { events, canvasSize, writing } = engine;
  const isBegun = events.length > 0 || writing !== undefined;
  useEffect(
    () => keep(isBegun ? { events, canvasSize, writing } : undefined),
    [isBegun, events, canvasSize, writing, keep],
  );
  return { engine, forget: useCallback(() => keep(), [keep]) };
}
