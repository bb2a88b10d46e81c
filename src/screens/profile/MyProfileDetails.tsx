import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useUserContactInfos } from 'shared/components/contactInfos';
import type { CurrentUser } from 'shared/core/domain/user';
import { LoaderStatus } from 'shared/core/modules/loader';
import { selectCurrentUser } from 'shared/core/modules/user';
import { FakeTextInputWithLabel, Spacing, withDependencyWrapper } from 'shared/uiKit';

function Details({ currentUser }: { currentUser: CurrentUser }) {
  const { t } = useTranslation();
  const { id, username, firstName, lastName } = currentUser;
  const { userContactInfos, status } = useUserContactInfos(id);
  const isLoading = status === LoaderStatus.LOADING;
  return (
    <View style={styles.fields}>
      <FakeTextInputWithLabel label={t('myProfile.firstName')} value={firstName || username} />
      <FakeTextInputWithLabel label={t('myProfile.lastName')} value={lastName} />
      <FakeTextInputWithLabel label={t('myProfile.phoneNumber')} value={userContactInfos?.phone} loading={isLoading} />
      <FakeTextInputWithLabel label={t('myProfile.email')} value={userContactInfos?.email} loading={isLoading} />
    </View>
  );
}

/** Who the signed-in user is, and how the others reach them. */
export const MyProfileDetails = withDependencyWrapper<object, { currentUser: CurrentUser }>(Details, () => {
  const currentUser = useSelector(selectCurrentUser);
  return currentUser && { currentUser };
});

const styles = StyleSheet.create({ fields: { gap: Spacing.S8 } });
