import type { Company } from '../../domain/pool';

export type CompanyState = {
  /** By id. */
  companies: Readonly<Record<string, Company>>;
};

/** The part of the store's state that this domain's selectors read. */
export type CompanySlice = { company: CompanyState };
