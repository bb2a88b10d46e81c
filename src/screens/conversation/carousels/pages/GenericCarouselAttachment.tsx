/*
 * Frames a photo or film with the sender and date above, the caption if there is one, and a row of
 * buttons. The caller passes the medium as children and the buttons special to its kind as
 * actions, while answering and deleting are added here. The bars come from useCarousel and get the
 * same index as the page, which ties them to it.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native';
import { useSelector } from 'react-redux';
import { useMessageDate } from 'shared/components/message';
import type { Attachment } from 'shared/core/domain/attachment';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import { selectUsername } from 'shared/core/modules/user';
import { CarouselIconButton, Spacing, Text, useCarousel, VideoPlayerContext } from 'shared/uiKit';
import { PartitionTextView } from 'src/screens/conversation/message/text/PartitionTextView';

/** Of the screen's height. A longer one is scrolled: the photo and the way out stay in reach. */
const MAX_CAPTION_SHARE = 0.3;

type GenericCarouselAttachmentProps = {
  index: number;
  attachment: Attachment;
  /** What can be done with a medium of this kind. */
  actions: ReactNode;
  /**
   * Without this callback its button isn't drawn, so permission is decided by whoever passes it.
   * The same holds for onDelete.
   */
  onAnswer?: () => void;
  onDelete?: () => void;
  children: ReactNode;
};

/** A photo or film with what the bars say of it while it is looked at. */
export function GenericCarouselAttachment({
  index,
  attachment,
  actions,
  onAnswer,
  onDelete,
  children,
}: GenericCarouselAttachmentProps) {
  const { t } = useTranslation();
  const { Page, Title, Caption, Bottom } = useCarousel();
  const sender = useSelector(selectUsername(attachment.senderUserId));
  const date = useMessageDate(attachment.createdAt);
  // Read through a hook, so the caption's limit follows when the phone is turned: a height of 800
  // allows 240, one of 400 only 120.
  const { height } = useWindowDimensions();
  // Attachment is wider than photos and films, and some of its types have no caption field, hence
  // the check with "in". An undefined caption and one without content both leave the whole Caption
  // bar out.
  const caption = 'caption' in attachment ? attachment.caption : undefined;
  return (
    <Page index={index}>
      {children}
      <Title index={index}>
        <Text color="WHITE" weight="medium" numberOfLines={3} style={styles.centred}>
          {sender}
        </Text>
        <Text color="WHITE" size="SMALL" style={styles.centred}>
          {date}
        </Text>
      </Title>
      {caption && InputPartitionHelper.isNotEmpty(caption) && (
        <Caption index={index}>
          <ScrollView style={{ maxHeight: height * MAX_CAPTION_SHARE }} contentContainerStyle={styles.caption}>
            <PartitionTextView partitions={caption} />
          </ScrollView>
        </Caption>
      )}
      <Bottom index={index} forwardMeshContext={attachment.type === 'video' ? films : undefined} style={styles.bottom}>
        {actions}
        {onAnswer && <CarouselIconButton icon="corner-down-left" accessibilityLabel={t('answer')} onPress={onAnswer} />}
        {onDelete && <CarouselIconButton icon="trash-01" accessibilityLabel={t('del')} onPress={onDelete} />}
      </Bottom>
    </Page>
  );
}

/**
 * One array for all renders. It is passed on for films only, as the photo page provides no player
 * context.
 */
const films = [VideoPlayerContext];

const styles = StyleSheet.create({
  centred: { textAlign: 'center' },
  caption: { paddingHorizontal: Spacing.S16, paddingVertical: Spacing.S8 },
  bottom: { paddingVertical: Spacing.S12 },
});
