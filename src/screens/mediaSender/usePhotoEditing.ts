import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useStore } from 'react-redux';
import { getDrawingId, usePhotoEditor } from 'shared/components/photoEditor';
import { fileAllocator, type ModernFile } from 'shared/core/files';
import { showError } from 'shared/core/modules/alert';
import { type DraftSlice, selectBegun } from 'shared/core/modules/draft';
import { selectCurrentUserId, type UserSlice } from 'shared/core/modules/user';

const accessor = { name: 'MediaSenderScreenComponent' };

const createUniqueHash = () => `carousel-${Date.now()}`;

/** Lets people draw on a staged photo. The result takes its place on the device, so `uniqueHash` has it loaded anew. */
export function usePhotoEditing(files: readonly ModernFile[]) {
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

  // The app had ended while they were drawing.
  const store = useStore<DraftSlice & UserSlice>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever has closed a drawing since doesn't want it back
  useEffect(() => {
    const state = store.getState();
    const begun = files.find(({ path }) => selectBegun(selectCurrentUserId(state), getDrawingId(path), state));
    if (begun) editPhoto(begun);
  }, []);
  return { uniqueHash, isEditing, editPhoto, editorElement: element };
}
