/*
 * Stacks one row for each attachment and hands the remaining props to every row unchanged. The
 * position in the array, from 0, becomes the index in the title, so titles change when the order
 * does. While loading, a spinner follows the rows that are already there.
 */
import { StyleSheet, View } from 'react-native';
import type { Attachment } from 'shared/core/domain/attachment';
import { IconSize, Preloader, Spacing } from 'shared/uiKit';
import { FileRowFactory, type FileRowFactoryProps } from './FileRow';

type FilesListProps = Omit<FileRowFactoryProps, 'attachment' | 'index'> & {
  attachments: readonly Attachment[];
  isLoading: boolean;
};

export const FilesList = ({ attachments, isLoading, ...rows }: FilesListProps) => (
  <View style={styles.list}>
    {attachments.map((attachment, index) => (
      <FileRowFactory key={attachment.id} attachment={attachment} index={index} {...rows} />
    ))}
    {isLoading && <Preloader size={IconSize.MEDIUM} />}
  </View>
);

const styles = StyleSheet.create({ list: { gap: Spacing.S8 } });
