import { identity } from 'platform/identity';
import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { selectSentCode } from 'shared/core/modules/login';
import { useNavigationService } from './hooks';

/** No code is good for longer. */
const CODE_LIFETIME_MS = 10 * 60 * 1000;

/**
 * Leads to where the code of a text message is entered, once one was sent. Whoever reads it in another app may find this
 * one started anew.
 */
export function useWayToCode(): void {
  const navigation = useNavigationService();
  const sentCode = useSelector(selectSentCode);
  useEffect(() => {
    if (!sentCode || Date.now() - sentCode.sentAt > CODE_LIFETIME_MS) return;
    const { verificationId, fullNumber, exists } = sentCode;
    navigation.setConfirmation(identity.resumePhoneSignIn(verificationId));
    navigation.navigate('ConfirmationCode', { fullNumber, exists });
  }, [navigation, sentCode]);
}
