/*
 * Shows an add button that opens a sheet with five ways to fill the folder. Three of them call
 * back to the parent, which owns the camera, the file picker and the adding of a folder. The other
 * two set `filledFrom`, which opens one of the gallery panels that are mounted here beside the
 * sheet.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import type { Directory } from 'shared/core/domain/directory';
import {
  ActionFooter,
  ActionSheetContent,
  ActionSheetHost,
  ActionSheetItem,
  type IconName,
  styleObject,
} from 'shared/uiKit';
import { useBooleanState, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { FillDirectoryFromDocumentGalleryFlow, FillDirectoryFromPhotoGalleryFlow } from './fillDirectoryFlows';

type DirectoryContentAddFooterProps = {
  directory: Directory;
  onTakePhoto: () => void;
  onOpenFilePicker: () => void;
  onAddDirectory: () => void;
};

/** Puts more into the folder. */
export function DirectoryContentAddFooter(props: DirectoryContentAddFooterProps) {
  const { directory, onTakePhoto, onOpenFilePicker, onAddDirectory } = props;
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const [isOpen, open, close] = useBooleanState();
  // One value stands for both panels, so at most one is open, and undefined means neither. If the
  // photo panel closes late, while this is "documentGallery", `stopFilling('photoGallery')` finds
  // another value and leaves it alone.
  const [filledFrom, setFilledFrom] = useState<'photoGallery' | 'documentGallery'>();
  // The label serves twice, as the React key and as the end of the translation key, so it has to
  // be unique here and present under `directoryActions`: "new" is looked up as
  // "directoryActions.new".
  const ways: readonly [label: string, icon: IconName, run: () => void][] = [
    ['takePhoto', 'camera-plus', onTakePhoto],
    ['addFromPhotoGallery', 'image-01', () => setFilledFrom('photoGallery')],
    ['addFromDocumentGallery', 'file-06', () => setFilledFrom('documentGallery')],
    ['addFromComputer', 'upload-01', onOpenFilePicker],
    ['new', 'folder-plus', onAddDirectory],
  ];
  /** Filing may end when its panel has given way to the other one, which stays. */
  const stopFilling = (from: typeof filledFrom) => () => setFilledFrom((shown) => (shown === from ? undefined : shown));
  return (
    <View style={[styleObject.borderTop, { paddingBottom: bottom }]}>
      <ActionFooter actions={[{ text: t('add'), accessibilityLabel: t('add'), onPress: open }]} />
      <ActionSheetHost open={isOpen} onClose={close}>
        <ActionSheetContent>
          {ways.map(([label, icon, run]) => (
            <ActionSheetItem key={label} icon={icon} label={t(`directoryActions.${label}`)} onClick={run} />
          ))}
        </ActionSheetContent>
      </ActionSheetHost>
      <FillDirectoryFromPhotoGalleryFlow
        directory={directory}
        open={filledFrom === 'photoGallery'}
        onClose={stopFilling('photoGallery')}
      />
      <FillDirectoryFromDocumentGalleryFlow
        directory={directory}
        open={filledFrom === 'documentGallery'}
        onClose={stopFilling('documentGallery')}
      />
    </View>
  );
}
