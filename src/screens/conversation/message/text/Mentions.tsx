/*
 * Draws mentions within a text as an "@" and an underlined, bold name. The basic view chooses
 * between one user, whose name is read from the store, and everyone, whose label is translated.
 * The contact view wraps it for a single user, asks for that user if the store lacks them, and
 * adds the press that opens the contact sheet.
 */
import { type ReactNode, useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import type { StyleProp, TextStyle } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { UserContactInfoSheet } from 'shared/components/userContactInfoSheet';
import type { InputPartition } from 'shared/core/domain/message';
import { selectUser, selectUsername, UserActions } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Color, Text } from 'shared/uiKit';
import { dismissNativeKeyboard } from 'shared/uiKit/hooks';

/**
 * Defined by exclusion: a new kind of partition would count as a mention by itself, and the basic
 * view would draw it like one of everyone.
 */
type Mention = Exclude<InputPartition, { type: 'text' }>;
type UserMention = Extract<Mention, { type: 'mention' }>;
type MentionLook = { textStyle?: StyleProp<TextStyle>; dark?: boolean; onPress?: () => void; onLongPress?: () => void };

function MentionText({ children, textStyle, dark, onPress, onLongPress }: MentionLook & { children: ReactNode }) {
  // The colour stands last, so it wins over one in `textStyle`.
  const style = [textStyle, { color: dark ? Color.BLUE_ZELFOR : Color.WHITE }];
  return (
    <Text style={style} onPress={onPress} onLongPress={onLongPress} accessibilityRole={onPress && 'link'}>
      @
      <Text weight="bold" style={[style, { textDecorationLine: 'underline' }]}>
        {children}
      </Text>
    </Text>
  );
}

/**
 * A component of its own because the name needs a hook, and the basic view needs the name in just
 * one of its branches.
 */
function UserMentionText({ userId, ...look }: MentionLook & { userId: string }) {
  const username = useSelector(selectUsername(userId));
  return <MentionText {...look}>{username}</MentionText>;
}

/** "@" and whoever is called by it. */
export function BasicMentionPartitionTextView({ partition, ...look }: MentionLook & { partition: Mention }) {
  const { t } = useTranslation();
  if (partition.type === 'mention') return <UserMentionText {...look} userId={partition.userId} />;
  return <MentionText {...look}>{t('mentions.atEveryone')}</MentionText>;
}

/** A person called by name: a press tells how to reach them. */
export function ContactInfoMentionPartitionTextView({
  partition,
  ...look
}: Omit<MentionLook, 'onPress'> & { partition: UserMention }) {
  const { userId } = partition;
  const dispatch = useDispatch();
  const isUnknown = useSelector(selectUser(userId)) === undefined;
  // Runs again when the user turns up in the store, and then dispatches nothing. While they stay
  // unknown, drawing again doesn't repeat the request.
  useEffect(() => {
    if (isUnknown) dispatch(UserActions.loadUser(userId));
  }, [dispatch, isUnknown, userId]);

  const sheet = UserContactInfoSheet.useOrphan({ userId });
  const openSheet = () => {
    dismissNativeKeyboard();
    trackEvent({ eventName: 'Click On User Name', from: 'mention' });
    sheet.open();
  };
  // Passing a press handler also gives the text the accessibility role of a link.
  return <BasicMentionPartitionTextView {...look} partition={partition} onPress={openSheet} />;
}
