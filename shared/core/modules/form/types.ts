import type { EntityState } from '@reduxjs/toolkit';
import type { KizeoForm } from '../../domain/pool';

/** A form of the outside app's account. Whatever else the back end tells of it stays as it is. */
export type CandidateForm = {
  readonly kizeo: { readonly formId: string };
  /** Whether what is filled in finds its way back. Unknown at first. */
  readonly isConfigured?: boolean;
};

export type FormConfiguration = { readonly formId: string; readonly isConfigured: boolean };

export type FormState = {
  /** The linked forms by pool id. A pool that isn't here has not been loaded. */
  forms: Readonly<Record<string, readonly KizeoForm[]>>;
  candidateForms: EntityState<CandidateForm, string>;
};

/** The part of the store's state that this domain's selectors read. */
export type FormSlice = { form: FormState };
