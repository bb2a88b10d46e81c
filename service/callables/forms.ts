/*
 * Answers the calls about linked forms without contacting the forms service. Checking form data is
 * refused with 503, the two loading calls succeed with an empty list and a message, and unlinking
 * deletes the stored forms of a workspace. Loading and unlinking first require the right to edit
 * schemas there.
 */
import type { FormCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { idOf } from '../documents/typedDocuments';
import { Refusal } from '../http/refusal';
import { documentId, shortText } from './payloads';
import { requireGranted } from './rights';
import { serve } from './serve';

/** The forms' own service knows nothing of a back end for one machine. Their apps open without it. */
const outOfReach = 'This back end has no account of the forms service';

const ofPool = z.object({ poolId: documentId });

export const formCallables = serve<keyof FormCalls>({
  checkKizeoFormData: {
    payload: ofPool.extend({ formId: shortText, dataId: shortText }),
    // Refuses before looking at the workspace, so the answer is the same whether or not that
    // exists.
    run() {
      throw new Refusal(503, 'FormsServiceOutOfReach', outOfReach);
    },
  },

  loadAllKizeoForms: {
    payload: ofPool,
    run(context, { poolId }) {
      requireGranted(context, poolId, 'Schema.edit');
      // A message beside an empty list, not a refusal: the call itself counts as answered.
      return { errorMessage: outOfReach, forms: [] };
    },
  },

  loadKizeoFormConfigurations: {
    payload: ofPool.extend({ formIds: z.array(shortText).max(100) }),
    run(context, { poolId }) {
      requireGranted(context, poolId, 'Schema.edit');
      return { errorMessage: outOfReach, configurations: [] };
    },
  },

  disconnectKizeoForms: {
    payload: ofPool,
    run(context, { poolId }) {
      requireGranted(context, poolId, 'Schema.edit');
      const forms = context.documents.collection('forms');
      // Forms of another type stay. With none linked the loop does nothing and the call still
      // succeeds, so it can be repeated.
      for (const form of forms.find({ equal: { poolId, type: 'kizeo' } })) forms.delete(idOf(form));
    },
  },
});
