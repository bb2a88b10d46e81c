import type { Random } from '../../service/random';

/** Picks what happens next. The numbers tell how often each thing does, compared with the others. */
export function createStepPicker<Step extends string>(random: Random, frequencies: Readonly<Record<Step, number>>) {
  const steps = (Object.keys(frequencies) as Step[]).flatMap((step) => Array<Step>(frequencies[step]).fill(step));
  return () => random.pick(steps);
}
