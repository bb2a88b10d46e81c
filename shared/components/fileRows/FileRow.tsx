/*
 * Draws one attachment as a line with something on its left, a title and perhaps a button to
 * delete it. FileRowFactory picks the title and the left side by the attachment's type, and
 * decides who handles the press: pictures go to the caller through FileRow, other known kinds are
 * wrapped in a DocumentLoader.
 */
import { type ReactNode, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { Attachment } from 'shared/core/domain/attachment';
import { Icon, Pressable, Spacing, Text } from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { DocumentLoader } from './DocumentLoader';
import { ImageThumbnail, KindIcon } from './thumbnails';
import { extractDocumentTitle, extractImageTitle, type FileTitleContext } from './titles';

type FileRowProps = {
  attachment: Attachment;
  leftComponent?: ReactNode;
  extractTitle: (attachment: Attachment) => string;
  rightComponent?: ReactNode;
  onPress?: (attachment: Attachment) => void;
};

/** One file in one line. */
export function FileRow({ attachment, leftComponent, extractTitle, rightComponent, onPress }: FileRowProps) {
  // Saves work only while callers pass the same function from render to render, as FileRowFactory
  // does with its memo.
  const title = useMemo(() => extractTitle(attachment), [extractTitle, attachment]);
  // Enlarged text gets a second line, as less of the title fits into one.
  const lines = useFontScale() > 1 ? 2 : 1;
  const content = (
    <>
      {leftComponent}
      <Text numberOfLines={lines} ellipsizeMode="tail" style={styles.title}>
        {title}
      </Text>
      {rightComponent}
    </>
  );
  // Without a handler it stays a plain View, so that a Pressable around it, such as the one of
  // DocumentLoader, receives the press.
  if (!onPress) return <View style={styles.row}>{content}</View>;
  return (
    <Pressable accessibilityLabel={title} style={dimmedWhilePressed(styles.row)} onPress={() => onPress(attachment)}>
      {content}
    </Pressable>
  );
}

/**
 * The hit slop widens the area that reacts beyond the icon and its padding.
 */
export function DocumentDeleter({ onDelete }: { onDelete: () => void }) {
  const { t } = useTranslation();
  return (
    <Pressable
      accessibilityLabel={t('del')}
      hitSlop={Spacing.S8}
      style={dimmedWhilePressed(styles.deleter)}
      onPress={() => onDelete()}
    >
      <Icon name="trash-03" color="ACTION_DESCTRUCTIVE" />
    </Pressable>
  );
}

export type FileRowFactoryProps = {
  attachment: Attachment;
  index: number;
  /**
   * The index is left out because it differs from row to row, while one context serves a whole
   * list.
   */
  context: Omit<FileTitleContext, 'index'>;
  allowDeletion: boolean;
  onDelete: (attachment: Attachment) => void;
  onAttachmentClick: (attachment: Attachment) => void;
};

/** Pictures are for the caller to show, everything else opens in the phone's viewer. */
export function FileRowFactory(props: FileRowFactoryProps) {
  const { attachment, index, context, allowDeletion, onDelete, onAttachmentClick } = props;
  const { type, original } = attachment;
  // Depends on the identity of the context: a caller that builds a new object in each render gets
  // a new function, and thus a new title, each time.
  const extractTitle = useMemo(
    () => (type === 'image' ? extractImageTitle : extractDocumentTitle)({ ...context, index }),
    [type, context, index],
  );
  // False where deletion isn't allowed, which React renders as nothing.
  const rightComponent = allowDeletion && <DocumentDeleter onDelete={() => onDelete(attachment)} />;
  const row = { attachment, extractTitle, rightComponent };
  switch (type) {
    case 'image':
      return (
        <FileRow {...row} leftComponent={<ImageThumbnail attachment={attachment} />} onPress={onAttachmentClick} />
      );
    case 'video':
    case 'audio':
    case 'document':
      // The row gets no onPress here, or it would take the press from the loader around it. The
      // delete button is a Pressable of its own, so a tap on it doesn't open the file.
      return (
        <DocumentLoader {...original} type="view" trackingSource="modular folder">
          <FileRow {...row} leftComponent={<KindIcon type={type} />} />
        </DocumentLoader>
      );
    default:
      // Newer versions of the app may know more kinds.
      return null;
  }
}

const styles = StyleSheet.create({
  // Gloves need the height.
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  title: { flex: 1 },
  deleter: { padding: Spacing.S8 },
});
