/*
 * Gives the calls on forms, each handing on its result as it came.
 */
import { givesResult } from './answers';

export const formApi = {
  checkKizeoFormData: givesResult('checkKizeoFormData'),
  disconnectKizeoForms: givesResult('disconnectKizeoForms'),
  loadKizeoFormConfigurations: givesResult('loadKizeoFormConfigurations'),
  loadKizeoForms: givesResult('loadAllKizeoForms'),
};
