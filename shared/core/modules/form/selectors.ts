import { maybeId } from '../../runtime/sagaHelpers';
import type { FormSlice } from './types';

/** The linked forms, or nothing while they aren't known. */
export const selectPoolForms = maybeId(
  (poolId) =>
    ({ form }: FormSlice) =>
      form.forms[poolId],
);
