export { CompanyActions, CompanyStateActions } from './actions';
export { companyReducer, initialState } from './state';
export type * from './types';
