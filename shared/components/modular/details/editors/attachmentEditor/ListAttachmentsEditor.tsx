/*
 * Lists the files of an attachment column, whatever their kind, with opening, deleting and adding
 * passed on to the screen's context. Files are drawn whether or not the section is locked, but a
 * lock takes away deletion and the add button. A locked column without files shows a placeholder
 * card instead, so that its box isn't empty.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { FilesList } from 'shared/components/fileRows';
import type { Attachment } from 'shared/core/domain/attachment';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { LabelledActionCard } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { ModularDisplayRequirementsContext } from '../../context';
import { EMPTY_LOCKED_RECORD_PLACEHOLDER } from '../helpers';
import { getCarouselIndex } from './carouselIndex';
import { AddFiles, ImportDocumentMethodSheetContent } from './importMethods';
import type { FilesEditorProps } from './types';

/**
 * Shared by all renders, so a missing value keeps the same reference.
 */
const nothing: readonly Attachment[] = [];

/** For files of all kinds, one below the other. */
export function ListAttachmentsEditor({ value, column, id, context, disabled, isLocked }: FilesEditorProps) {
  const { t } = useTranslation();
  const attachments = value ?? nothing;
  const getPoolUsers = useMeshContext(ModularDisplayRequirementsContext, (needs) => needs.getPoolUsers);
  const { folderTitle = '', roomTitle } = context;
  // The users are read only when a title or getPoolUsers itself changes. A change in the pool
  // shows up here only if it brings a new function.
  const titles = useMemo(
    () => ({ folderTitle, roomTitle, users: getPoolUsers() }),
    [folderTitle, roomTitle, getPoolUsers],
  );
  const { openImportImagesFromConversationModal: openPhotos } = context;
  const { openImportDocumentFromConversationModal: openDocuments } = context;
  // A handler the screen doesn't give must stay undefined, because AddFiles offers whatever is
  // set. Wrapping it in an arrow without the check would offer a way that fails when chosen.
  const ways = {
    handleDocumentFromConversation: openDocuments && (() => openDocuments(column)),
    handleImageFromConversation: openPhotos && (() => openPhotos(column)),
    onPickDocument: context.onPickDocuments?.(column),
  };
  return (
    <View>
      {attachments.length > 0 && (
        <FilesList
          attachments={attachments}
          isLoading={context.isLoadingColumn(column)}
          context={titles}
          allowDeletion={!isLocked}
          onDelete={(attachment) => context.onDelete(column, attachment)}
          onAttachmentClick={(attachment) => context.openCarousel(column, getCarouselIndex(attachments, attachment))}
        />
      )}
      {isLocked && attachments.length === 0 && (
        <LabelledActionCard
          disabled
          hideChevron
          iconName={ZSchemaUtils.getIcon(column)}
          label={EMPTY_LOCKED_RECORD_PLACEHOLDER}
          color="FONT_LOW_EMPHASIS"
          accessibilityLabel={t('modularity.select')}
        />
      )}
      {!isLocked && (
        <AddFiles
          id={id}
          icon="file-plus-01"
          disabled={disabled}
          ways={ways}
          SheetContent={ImportDocumentMethodSheetContent}
        />
      )}
    </View>
  );
}
