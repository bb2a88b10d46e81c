import { memo } from 'react';

/** `memo` for components with a type parameter, which it would lose. */
// biome-ignore lint/suspicious/noExplicitAny: a component of any props
export const betterMemo = memo as <Component extends (props: any) => React.ReactNode>(
  component: Component,
) => Component;
