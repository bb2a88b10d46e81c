/*
 * Stories of the kit's action cards and avatars, drawn with fixed data so that they look the same
 * on each visit. The labels of the cards come mostly from the translations and change with the
 * gallery's language. Both stories use the one picture below.
 */
import { useTranslation } from 'react-i18next';
import { ScrollView, View } from 'react-native';
import { Avatar, DetailedActionCard, LabelledActionCard, SummarizedActionCard } from 'shared/uiKit';

/**
 * The picture is part of the address itself and needs no network. Its # signs are written as %23,
 * because a bare # would end the data there. At 60 by 40 it isn't square, so a stretched or
 * cropped image is easy to notice.
 */
const picture = {
  uri: 'data:image/svg+xml,%3Csvg xmlns=%22http://www.w3.org/2000/svg%22 width=%2260%22 height=%2240%22%3E%3Crect width=%2260%22 height=%2240%22 fill=%22%23E9824F%22/%3E%3Ccircle cx=%2230%22 cy=%2220%22 r=%2214%22 fill=%22%23fff%22/%3E%3C/svg%3E',
};

/**
 * Sets short labels beside long ones, and cards with an image, an icon or neither. The empty
 * onPress handlers are there only to show how a card looks when it can be pressed.
 */
function Cards() {
  const { t } = useTranslation();
  return (
    <ScrollView contentContainerStyle={{ padding: 16, gap: 8 }}>
      <SummarizedActionCard label={t('roomPinning.pinRoom')} summary={t('notifications.briefOptions.all')} />
      <SummarizedActionCard label={t('history.seeHistory')} summary="Anna Berg, Éva Müller, Jean-Baptiste Poquelin" />
      <SummarizedActionCard
        label={t('attachInDirectoryAlert.allFilesAlreadyExist')}
        summary={t('notifications.briefOptions.all')}
        disabled
      />
      <LabelledActionCard iconName="archive" label={t('archive')} />
      <LabelledActionCard iconName="trash-01" label={t('del')} color="ACTION_DESCTRUCTIVE" hideChevron />
      <DetailedActionCard icon="plus" iconColor="ACTION_CTA" title={t('addPool.reason.placeholder')} />
      <DetailedActionCard
        image={picture}
        title={t('history.seeHistory')}
        subtitle={t('attachInDirectoryAlert.allFilesAlreadyExist')}
        onPress={() => {}}
        withShadow
      />
      <DetailedActionCard title={t('archive')} rightIcon={null} onPress={() => {}} />
    </ScrollView>
  );
}

/**
 * Three rows, one per size, with the same five avatars in each. An indicator that sits badly at
 * one size stands out against the other rows.
 */
const Avatars = () => (
  <View style={{ padding: 16, gap: 24 }}>
    {(['small', 'medium', 'large'] as const).map((size) => (
      <View key={size} style={{ flexDirection: 'row', gap: 24 }}>
        <Avatar size={size} type="initials" initials="wm" topIndicatorIconName="x-close" />
        <Avatar size={size} type="icon" name="user-01" bottomIndicatorIconName="locked-fill" />
        <Avatar size={size} type="icon" name="user-01" color="WHITE" backgroundColor="BLUE_ZELFOR" />
        <Avatar size={size} type="image" source={picture} topIndicatorIconName="x-close" />
        <Avatar size={size} type="emoji" emoji="🏗️" bottomIndicatorIconName="locked-fill" />
      </View>
    ))}
  </View>
);

export const stories = { cards: Cards, avatars: Avatars };
