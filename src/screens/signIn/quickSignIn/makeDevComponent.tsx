import { type ComponentType, lazy, Suspense } from 'react';

type Load = () => Promise<{ default: ComponentType }>;

/**
 * A component for developers' builds. Give it `__DEV__ && (() => import(…))`: the bundler leaves what stands behind
 * that word out of a release, which then shows nothing here.
 */
export function makeDevComponent(load: false | Load): ComponentType {
  if (!load) return () => null;
  const Loaded = lazy(load);
  return () => (
    <Suspense>
      <Loaded />
    </Suspense>
  );
}
