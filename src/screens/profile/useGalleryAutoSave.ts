import { useEffect, useState } from 'react';
import { galleryAutoSave } from 'shared/core/files';

/** Whether the phone's gallery gets what people send. The switch only moves once the phone has taken note. */
export function useGalleryAutoSave() {
  const [isEnabled, setEnabled] = useState(false);
  useEffect(() => {
    galleryAutoSave
      .isEnabled()
      .then(setEnabled)
      .catch((error) => console.error('Cannot read the gallery setting', error));
  }, []);
  const change = async (value: boolean) => {
    try {
      await galleryAutoSave.setEnabled(value);
    } catch (error) {
      console.error('Cannot change the gallery setting', error);
      return;
    }
    setEnabled(value);
  };
  return [isEnabled, change] as const;
}
