import { StyleSheet } from 'react-native';

/** Android knows a typeface by the name of its file. The files are part of the app: nothing has to load. */
const files: Readonly<Record<string, string>> = {
  Apercu: 'apercu-regular',
  'Apercu-Medium': 'apercu-medium',
  'Apercu-Bold': 'apercu-bold',
  'Apercu-Light': 'apercu-light',
};

/** Makes the typefaces and icons known. To be called once, before anything is drawn; settles when they can be drawn. */
export async function loadFonts(): Promise<void> {
  StyleSheet.setStyleAttributePreprocessor('fontFamily', (family: string) => files[family] ?? family);
}

/** Where a typeface lies, for who draws it without the kit. */
export const getFontFile = (family: string): string => `file:///android_asset/fonts/${files[family] ?? family}.ttf`;
