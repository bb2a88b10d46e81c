import { cloneElement, Fragment, type ReactElement, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { cutAtTags, type TaggedPiece } from './taggedText';

type TransProps = {
  /** Or a text that is translated already. Without one nothing shows. */
  i18nKey?: string;
  values?: Readonly<Record<string, unknown>>;
  /** Chooses the singular or the plural. */
  count?: number;
  /** What draws the text between the tags of that name. */
  components?: Readonly<Record<string, ReactElement>>;
};

const draw = (pieces: readonly TaggedPiece[], components: Readonly<Record<string, ReactElement>>): ReactNode =>
  pieces.map((piece, index) => {
    if (typeof piece === 'string') return piece;
    const component = components[piece.tag];
    if (!component) return null;
    // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text have no other identity
    return <Fragment key={index}>{cloneElement(component, {}, ...[draw(piece.pieces, components)].flat())}</Fragment>;
  });

/** A translated text whose tagged parts have a look of their own. It belongs inside a text. */
export function Trans({ i18nKey, values, count, components = {} }: TransProps) {
  const { t } = useTranslation();
  if (!i18nKey) return null;
  const text = t(i18nKey, { ...values, ...(count !== undefined && { count }) });
  return draw(cutAtTags(text, Object.keys(components)), components);
}
