import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { usePhotoEditor } from 'shared/components/photoEditor';
import { fileAllocator, type ModernFile } from 'shared/core/files';
import { showError } from 'shared/core/modules/alert';

const accessor = { name: 'MediaSenderScreenComponent' };

const createUniqueHash = () => `carousel-${Date.now()}`;

/** Lets people draw on a staged photo. The result takes its place on the device, so `uniqueHash` has it loaded anew. */
export function usePhotoEditing() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const [uniqueHash, setUniqueHash] = useState(createUniqueHash);
  const [isEditing, setIsEditing] = useState(false);
  const { edit, element } = usePhotoEditor();

  const editPhoto = ({ path }: ModernFile) => {
    setIsEditing(true);
    edit(path, {
      async onDone(edited) {
        try {
          await fileAllocator.move(edited, path, accessor);
          setUniqueHash(createUniqueHash());
        } catch (error) {
          console.error('Cannot take over an edited photo', error);
          dispatch(showError({ title: t('photoEditor.saveError') }));
        }
        setIsEditing(false);
      },
      onCancel: () => setIsEditing(false),
    });
  };
  return { uniqueHash, isEditing, editPhoto, editorElement: element };
}
