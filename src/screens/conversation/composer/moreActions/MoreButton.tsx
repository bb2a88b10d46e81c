/*
 * Shows the plus button and the sheet of what else can be sent. The options for camera, library
 * and documents work through hooks in the content of the sheet. The place panel, the form panels
 * and the question about chosen documents belong to the button instead, beside the sheet, so they
 * don't depend on its content being mounted.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import {
  ActionSheetLayoutContent,
  ActionSheetOptionGroup,
  type ActionSheetOptionRecord,
  FreeActionSheet,
} from 'shared/uiKit';
import { dismissNativeKeyboard, useBooleanState } from 'shared/uiKit/hooks';
import { useOutsideForms } from '../../outsideForms';
import { ActionButton } from '../ActionButton';
import { PlacePanel } from './PlacePanel';
import { useChooseDocuments, useSendChosenDocuments } from './useDocuments';
import { useOpenCamera, useSendFromLibrary } from './useSendingActions';

type ContentProps = {
  roomId: string;
  onClose: () => void;
  onOpenPlace: () => void;
  /**
   * Appended after the four fixed options, so a change in their number doesn't move those.
   */
  formOptions: readonly ActionSheetOptionRecord[];
};

/** All that can be sent besides words. */
function ConversationMoreActionSheetContent({ roomId, onClose, onOpenPlace, formOptions }: ContentProps) {
  const { t } = useTranslation();
  const openCamera = useOpenCamera(roomId);
  const sendFromLibrary = useSendFromLibrary(roomId);
  const chooseDocuments = useChooseDocuments(roomId);
  return (
    <ActionSheetLayoutContent>
      <ActionSheetOptionGroup
        onClose={onClose}
        options={[
          { label: t('sendPosition'), icon: 'marker-pin-01', onPress: onOpenPlace },
          { label: t('fromCamera'), icon: 'camera-01', onPress: openCamera },
          { label: t('sendImage'), icon: 'image-03', onPress: sendFromLibrary },
          { label: t('sendDocument'), icon: 'file-04', onPress: chooseDocuments },
          ...formOptions,
        ]}
      />
    </ActionSheetLayoutContent>
  );
}

export function MoreButton({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  // Set at the first opening and not reset when the sheet closes, unlike isOpen, so
  // useOutsideForms gets true as its second argument only until then.
  const [hasBeenOpened, markOpened] = useBooleanState();
  const { formOptions, formPanels } = useOutsideForms(roomId, !hasBeenOpened);
  const [isPlaceOpen, openPlace, closePlace] = useBooleanState();
  // Called here and not in the content of the sheet, so the question can come while the sheet is
  // closed, also for documents that were kept before this button was mounted.
  useSendChosenDocuments(roomId);
  return (
    <View>
      <ActionButton
        id="ide2e-more-action"
        icon="plus"
        accessibilityLabel={t('moreOptions')}
        onPress={() => {
          dismissNativeKeyboard();
          // Batched with setOpen, so the render that opens the sheet already passes false to
          // useOutsideForms.
          markOpened();
          setOpen(true);
        }}
      />
      <FreeActionSheet open={isOpen} onClose={close}>
        <ConversationMoreActionSheetContent
          roomId={roomId}
          onClose={close}
          onOpenPlace={openPlace}
          formOptions={formOptions}
        />
      </FreeActionSheet>
      <PlacePanel roomId={roomId} open={isPlaceOpen} onClose={closePlace} />
      {formPanels}
    </View>
  );
}
