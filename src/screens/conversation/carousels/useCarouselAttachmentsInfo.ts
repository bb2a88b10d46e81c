import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { ImageAttachment, VideoAttachment } from 'shared/core/domain/attachment';
import { getModularFolderAttachmentColumn, ModularRecordUtils } from 'shared/core/domain/record';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';

export type RecordMedium = {
  /** Stays the same when what was added on this device has arrived, and has got another id. */
  key: string;
  attachment: ImageAttachment | VideoAttachment;
  columnKey: string;
  isPhotoQualityHD: boolean;
  /** The section around its column is closed to changes. */
  isLocked: boolean;
};

/** The photos and films of a record: of one column, or without a key of all. */
export function useCarouselAttachmentsInfo(folderId: string, column?: string): readonly RecordMedium[] | undefined {
  const record = useSelector(ModularFolderSelectors.selectOfflineModularFolder(folderId));
  const schema = useSelector(ModularFolderSelectors.selectOfflineModularFolderSchema(folderId));
  return useMemo(() => {
    if (!record || !schema) return undefined;
    const { rootSection } = schema;
    const counts = new Map<string, number>();
    // Files that came from elsewhere may share a name.
    const createKey = (name: string) => {
      const count = (counts.get(name) ?? 0) + 1;
      counts.set(name, count);
      return `${name} ${count}`;
    };
    return (column ? [column] : Object.keys(record.properties)).flatMap((columnKey) => {
      const { isLocked } = ModularRecordUtils.getSectionLockInfo(rootSection, record.properties, columnKey);
      const isPhotoQualityHD = ZSchemaUtils.findColumn(rootSection, columnKey, 'attachment')?.photoQualityHD === true;
      return getModularFolderAttachmentColumn(record, columnKey, ['image', 'video']).map((attachment) => ({
        key: createKey(`${columnKey} ${attachment.original.filename}`),
        attachment,
        columnKey,
        isPhotoQualityHD,
        isLocked,
      }));
    });
  }, [record, schema, column]);
}
