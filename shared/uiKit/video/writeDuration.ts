/** Minutes and seconds, such as "1:05". */
export function writeDuration(milliseconds: number): string {
  'worklet';
  const seconds = Math.floor(milliseconds / 1000);
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

/** As a stopwatch shows it, such as "12.05". */
export function millisecondsToSecondsAndCentiseconds(milliseconds: number): string {
  'worklet';
  const centiseconds = Math.floor(milliseconds / 10);
  return `${Math.floor(centiseconds / 100)}.${String(centiseconds % 100).padStart(2, '0')}`;
}
