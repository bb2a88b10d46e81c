/*
 * Puts the preview screen together from hooks that each own one part: the staged files, photo
 * editing, the caption, publishing and leaving. The carousel and the strip of tiles show the same
 * files and stay in step through `staged`: the carousel reports the page it is on, and a press on
 * a tile asks for another one. Caption and quality live here, because publishing, leaving and the
 * trip to the camera all need them. While a publish runs, the back button does nothing and the
 * text input shows that it is loading.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StatusBar, View } from 'react-native';
import { useEnsurePermission } from 'shared/components/permissionRequester';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import { useMentionAwareTextState } from 'shared/core/modules/sending';
import { generateContextId } from 'shared/core/runtime/helpers';
import { DefaultLayoutHeader, KeyboardAvoidingView, Pressable, Spacing } from 'shared/uiKit';
import { dismissNativeKeyboard, useAndroidBackHandler, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { useRouteService } from 'src/navigation';
import { MentionPortalRenderer, TextMessageInput } from 'src/screens/conversation/composer';
import { DestinationTitle } from './DestinationTitle';
import { LeaveButton } from './LeaveButton';
import { MediaSenderCarousel } from './MediaSenderCarousel';
import { openCamera } from './openCamera';
import { PreviewActionButton } from './PreviewActionButton';
import { MediaPreviews } from './previews';
import { ImageQualityActionButton, useMediaSenderDefaultImageQuality } from './quality';
import { HEADER_FOOTER_BACKGROUND_COLOR, MEDIA_PREVIEW_LIST_HEIGHT, styles } from './styles';
import type { MediaSenderParams } from './types';
import { useKeptCaption } from './useKeptCaption';
import { useLeave } from './useLeave';
import { usePhotoEditing } from './usePhotoEditing';
import { usePublish } from './usePublish';
import { useStagedFiles } from './useStagedFiles';

/** Shows photos and films before they leave, and takes what is to be said about them. */
export function MediaSender() {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const params = useRouteService<MediaSenderParams>().getParams() as MediaSenderParams;
  const { context } = params;
  // The id made from the context is the key to the files. The carousel derives the same id for its
  // own selection, so both have to start from the same context.
  const staged = useStagedFiles(generateContextId(context));
  // A caption in the route params wins over the one that the staged files bring along. The default
  // applies only to undefined, so an empty caption in the params still counts as one.
  const { savedCaption = staged.initialCaption } = params;
  const { files, isReturn, focusedFile } = staged;
  // The hash is appended to the paths of pictures and films in both the carousel and the strip.
  // With a new hash the same path becomes a new source, so a picture that changed under its old
  // path is not taken from a cache.
  const { uniqueHash, isEditing, editPhoto, editorElement } = usePhotoEditing(files);
  const defaultQuality = useMediaSenderDefaultImageQuality();
  // The default only seeds this state. The quality button keeps a copy of its own that begins with
  // the same default, and reports each choice through `setQuality`; both have to get the same
  // default to agree.
  const [quality, setQuality] = useState(defaultQuality);
  const { mentionAwareText, availableMentions } = useMentionAwareTextState(context.roomId, savedCaption);
  useKeptCaption(generateContextId(context), mentionAwareText);
  const { publish, isPublishing } = usePublish(context, mentionAwareText, quality);

  // A function rather than a value, so that the caption is read from its segments at the moment of
  // leaving or of opening the camera, and not on each render.
  const getChoices = () => ({
    savedCaption: InputPartitionHelper.segmentsToInputPartitions(mentionAwareText.getSegments()),
    uploadQuality: quality,
  });
  const leaveWith = useLeave(params);
  const leave = () => leaveWith(getChoices());
  // Returning true tells Android that the press has been dealt with. Without it the system would
  // go back by itself, past `leave` and even in the middle of a publish.
  useAndroidBackHandler(() => {
    if (!isPublishing) leave();
    return true;
  });
  // The camera takes the choices along in its route params, so the caption and quality can come
  // back together with the new files.
  const addMore = useEnsurePermission(() => openCamera(context, getChoices()), 'camera', 'take-picture');

  // Without a focused file there is neither a strip nor an edit button, and a film has no edit
  // button either. Deletion is offered only from two files on, so the last one cannot be removed
  // from the strip. The editor comes last in order to lie over everything else.
  return (
    // What is being sent stays as it is.
    <View style={[styles.screen, isPublishing && styles.busy]}>
      <StatusBar backgroundColor="black" barStyle="light-content" />
      <MediaSenderCarousel
        context={context}
        initialIndex={staged.initialIndex}
        uniqueHash={uniqueHash}
        onFocusedChange={staged.onFocusedChange}
        handle={staged.carousel}
      />
      <Pressable accessibilityRole="none" focusable={false} onPress={dismissNativeKeyboard} style={styles.header}>
        <DefaultLayoutHeader
          noDivider
          backgroundColor={HEADER_FOOTER_BACKGROUND_COLOR}
          headerLeft={<LeaveButton {...params} onPress={leave} />}
          header={isReturn && <DestinationTitle roomId={context.roomId} />}
          headerRight={
            <View style={styles.headerRight}>
              <ImageQualityActionButton defaultQuality={defaultQuality} onChange={setQuality} />
              {focusedFile?.contentType === 'image' && (
                <PreviewActionButton
                  accessibilityLabel={t('editPhoto')}
                  icon="edit-04"
                  disabled={isEditing}
                  onPress={() => editPhoto(focusedFile)}
                />
              )}
            </View>
          }
        />
      </Pressable>
      <KeyboardAvoidingView style={styles.footerArea}>
        <View style={{ paddingBottom: bottom }}>
          <View style={styles.footerBand} />
          <View style={styles.footer}>
            {focusedFile && (
              <View style={styles.previews}>
                <MediaPreviews
                  fwdRef={staged.previewsRef}
                  items={files}
                  selectedItems={[focusedFile]}
                  onSelectionChange={([file]) => file && staged.focus(file)}
                  allowDeletion={files.length > 1}
                  onDeleteItem={staged.remove}
                  onAddMorePress={addMore}
                  elementHeight={MEDIA_PREVIEW_LIST_HEIGHT}
                  uniqueHash={uniqueHash}
                  paddingHorizontal={Spacing.S8}
                />
              </View>
            )}
            <View>
              <MentionPortalRenderer style={styles.mentions} />
              <View style={styles.caption}>
                <TextMessageInput
                  large
                  placeholder={t('captionInputPlaceholder')}
                  mentionAwareText={mentionAwareText}
                  availableMentions={availableMentions}
                  // A drawing that is being taken over has to go along.
                  isLoading={isPublishing || isEditing}
                  onPublish={publish}
                />
              </View>
            </View>
          </View>
        </View>
      </KeyboardAvoidingView>
      {editorElement}
    </View>
  );
}
