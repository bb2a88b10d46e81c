import type { Language } from '../language';
import type { Budgets } from '../limits';
import type { OutsideWorld } from '../outside/types';
import type { PhoneCodes } from './codes';
import { textsIn } from './texts';

/** Who asks, by network address, and in which language. */
export type Asker = { caller: string; language: Language };

type Parts = { budgets: Budgets; outside: OutsideWorld; phoneCodes: PhoneCodes };
export type SendPhoneCode = ReturnType<typeof createPhoneMessages>;

/** Sends a code, and gives the session in which it holds. */
export const createPhoneMessages =
  ({ budgets, outside, phoneCodes }: Parts) =>
  (phoneNumber: string, { caller, language }: Asker): string => {
    budgets.spend('send codes to one person', `${phoneNumber} from ${caller}`);
    budgets.spend('send codes', caller);
    const { session, code } = phoneCodes.create(phoneNumber);
    outside.send({ kind: 'sms', to: phoneNumber, text: textsIn(language).sms(code) });
    return session;
  };
