export { Step, Stepper } from './Stepper';
export { Transition } from './Transition';
export { withDependencyWrapper } from './withDependencyWrapper';
