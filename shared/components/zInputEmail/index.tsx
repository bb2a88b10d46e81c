import { normalizeTextForSearch } from 'shared/core/domain/condition';
import { sanitizeEmail } from 'shared/core/runtime/helpers';
import { ZInput, type ZInputProps } from 'shared/uiKit/zInput';

/** A field that only takes what an address may hold: accents, blanks and capitals are gone as soon as they are typed. */
export const ZInputEmail = ({ onChangeText, ...props }: ZInputProps) => (
  <ZInput {...props} onChangeText={(text) => onChangeText?.(sanitizeEmail(normalizeTextForSearch(text)))} />
);
