import type { ComponentType } from 'react';

/**
 * The component, held back until what it depends on is there. The hook gives that as further props, which win over the
 * caller's, or nothing while it's missing.
 */
export function withDependencyWrapper<Props extends object, Dependencies extends object>(
  Component: ComponentType<Props & Dependencies>,
  useDependencies: (props: Props) => Dependencies | null | undefined,
  { Fallback }: { Fallback?: ComponentType<Props> } = {},
): ComponentType<Props> {
  return function WithDependencies(props: Props) {
    const dependencies = useDependencies(props);
    if (dependencies) return <Component {...props} {...dependencies} />;
    return Fallback ? <Fallback {...props} /> : null;
  };
}
