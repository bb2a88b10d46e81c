import type { SagaGenerator } from 'typed-redux-saga';
import { sagaMiddleware } from './store';

/** Lets whoever is called from outside the workflows, such as the button of a dialog, run one and wait for its end. */
export const runSagaAsPromise = <Arguments extends unknown[], Result>(
  workflow: (...args: Arguments) => SagaGenerator<Result>,
  ...args: Arguments
): Promise<Result> => sagaMiddleware.run(workflow, ...args).toPromise();
