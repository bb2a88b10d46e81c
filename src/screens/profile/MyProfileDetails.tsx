import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useUserContactInfos } from 'shared/components/contactInfos';
import type { CurrentUser } from 'shared/core/domain/user';
import { LoaderStatus } from 'shared/core/modules/loader';
import { selectCurrentUser, selectCurrentUserAuth } from 'shared/core/modules/user';
import { FakeTextInputWithLabel, Spacing, withDependencyWrapper } from 'shared/uiKit';
import { useDebounce } from 'shared/uiKit/hooks';

/** On a silent network the back end's answer may be a minute away. Nobody waits that long for their own number. */
const ANSWER_MS = 3000;

function Details({ currentUser }: { currentUser: CurrentUser }) {
  const { t } = useTranslation();
  const { id, username, firstName, lastName } = currentUser;
  const { userContactInfos, status } = useUserContactInfos(id);
  const userAuth = useSelector(selectCurrentUserAuth);
  // The device knows with what its user has signed in.
  const phone = userContactInfos?.phone ?? userAuth?.phoneNumber ?? undefined;
  const email = userContactInfos?.email ?? userAuth?.email ?? undefined;
  const isAwaited = status === LoaderStatus.LOADING;
  const isOverdue = useDebounce(isAwaited, ANSWER_MS);
  const isLoading = isAwaited && !(isOverdue && (phone || email));
  return (
    <View style={styles.fields}>
      <FakeTextInputWithLabel label={t('myProfile.firstName')} value={firstName || username} />
      <FakeTextInputWithLabel label={t('myProfile.lastName')} value={lastName} />
      <FakeTextInputWithLabel label={t('myProfile.phoneNumber')} value={phone} loading={isLoading} />
      <FakeTextInputWithLabel label={t('myProfile.email')} value={email} loading={isLoading} />
    </View>
  );
}

/** Who the signed-in user is, and how the others reach them. */
export const MyProfileDetails = withDependencyWrapper<object, { currentUser: CurrentUser }>(Details, () => {
  const currentUser = useSelector(selectCurrentUser);
  return currentUser && { currentUser };
});

const styles = StyleSheet.create({ fields: { gap: Spacing.S8 } });
