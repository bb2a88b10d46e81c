import dayjs from 'dayjs';
import { buildUserAcronym } from 'shared/components/acronyms';
import type { Attachment } from 'shared/core/domain/attachment';
import type { User } from 'shared/core/domain/user';
import { i18n } from 'shared/core/localisation';
import { getExtension, getFilename } from 'shared/core/runtime/helpers';

export type FileTitleContext = {
  /** Title of the record. */
  folderTitle: string;
  roomTitle: string;
  /** By id. */
  users: Readonly<Record<string, User>>;
  /** Place of the file in its list, from 0. */
  index: number;
};

type ExtractTitle = (attachment: Attachment) => string;

/** When, by whom and where the file was added. */
function describeOrigin(
  { createdAt, senderUserId }: Attachment,
  { users, roomTitle, index }: Omit<FileTitleContext, 'folderTitle'>,
): string {
  const sender = buildUserAcronym(users[senderUserId]) ?? i18n.t('userNonRecognized');
  const time = dayjs(createdAt).format('YYYYMMDD-HH[h]-mm[m]');
  return [time, sender, roomTitle, `${i18n.t('numeroSign')}${index}`].join('-');
}

/** Pictures are called after their record: the names that cameras give say nothing. */
export const extractImageTitle =
  (context: FileTitleContext): ExtractTitle =>
  (attachment) =>
    `${context.folderTitle}-${describeOrigin(attachment, context)}`;

export const extractDocumentTitle =
  (context: Omit<FileTitleContext, 'folderTitle'>): ExtractTitle =>
  (attachment) => {
    const { filename } = attachment.original;
    return `${getFilename(filename)}-${describeOrigin(attachment, context)}.${getExtension(filename)}`;
  };
