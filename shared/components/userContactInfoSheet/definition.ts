/*
 * Creates the one sheet definition whose parts the contact info uses.
 */
import { Sheet } from 'shared/uiKit';

export const UserContactInfoSheetDefinition = Sheet({ native: 'bottom', web: 'anchored' });
