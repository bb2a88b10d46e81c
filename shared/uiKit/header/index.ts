export {
  HeaderIconButton,
  HeaderIconButtonWithDot,
  HeaderSide,
  TrackedHeaderIconButton,
  withOnPressTracking,
} from './buttons';
export { DefaultLayoutHeader } from './DefaultLayoutHeader';
export { ComplexHeaderLayout, SimpleHeaderLayout } from './layouts';
