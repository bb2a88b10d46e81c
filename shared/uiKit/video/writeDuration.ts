/** Minutes and seconds, such as "1:05". */
export function writeDuration(milliseconds: number): string {
  'worklet';
  const seconds = Math.floor(milliseconds / 1000);
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}
