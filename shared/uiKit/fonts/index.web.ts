const files: Readonly<Record<string, unknown>> = {
  Apercu: require('../../../assets/fonts/apercu-regular.ttf'),
  'Apercu-Medium': require('../../../assets/fonts/apercu-medium.ttf'),
  'Apercu-Bold': require('../../../assets/fonts/apercu-bold.ttf'),
  'Apercu-Light': require('../../../assets/fonts/apercu-light.ttf'),
  icomoon: require('../../../assets/fonts/icomoon.ttf'),
};

/** A network that hangs must not keep people from their messages for the sake of a typeface. */
const LONGEST_WAIT = 3000;

/** Makes the typefaces and icons known. To be called once, before anything is drawn; settles when they can be drawn. */
export async function loadFonts(): Promise<void> {
  const faces = Object.entries(files).map(([family, file]) => {
    // Until it is there, texts keep their room but don't show: they never change their look under people's eyes.
    const face = new FontFace(family, `url(${String(file)})`, { display: 'block' });
    document.fonts.add(face);
    return face.load();
  });
  await Promise.race([Promise.allSettled(faces), new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT))]);
}

/** Where a typeface lies, for who draws it without the kit. */
export const getFontFile = (family: string): string => String(files[family]);
