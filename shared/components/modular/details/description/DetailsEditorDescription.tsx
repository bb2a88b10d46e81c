/*
 * Draws the explanation that belongs to an element of a schema as a column of text, picture and
 * document, leaving out the picture or the document if there is none. Pressing the picture opens
 * it in the fullscreen sheet, whose element is drawn in the same tree. The document is wrapped in
 * a loader that gets all its fields. Without any content nothing is drawn, so callers may pass
 * what they have without checking.
 */
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { DocumentLoader } from 'shared/components/fileRows';
import { type SchemaElementDescription, ZSchemaUtils } from 'shared/core/domain/schema';
import {
  CAROUSEL_UI_BACKGROUND,
  Color,
  ColorStyle,
  FontSize,
  Icon,
  Image,
  PixelSize,
  Pressable,
  Radius,
  Spacing,
  Text,
  ZColors,
} from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { TextProcessor } from 'shared/uiKit/textProcessor';
import { DetailsEditorFullscreenImageSheet } from './DetailsEditorFullscreenImageSheet';

type DetailsEditorDescriptionProps = {
  description?: SchemaElementDescription;
  /**
   * Also decides the colour of text and links. Without it the text has the standard colour and
   * links are blue.
   */
  backgroundColor?: string;
  /**
   * Comes last in the list of styles, so it wins over the gap and the background.
   */
  style?: StyleProp<ViewStyle>;
};

/** What the author of a schema tells those who fill it in: in words, with a picture, with a document. */
export function DetailsEditorDescription({ description, backgroundColor, style }: DetailsEditorDescriptionProps) {
  const { t } = useTranslation();
  // Stands before the early return, because hooks have to run in the same order each time, also
  // when a description appears or vanishes later.
  const { element, open } = DetailsEditorFullscreenImageSheet.use({});
  if (!description || ZSchemaUtils.isDescriptionEmpty(description)) return null;
  const { text, image, document } = description;
  // The text colour is derived from the background, so that a section in any colour keeps a text
  // that stands out from it.
  const color = backgroundColor ? ZColors.textColorFromBackgroundColor(backgroundColor) : ColorStyle.FONT_HIGH_EMPHASIS;
  return (
    <View style={[styles.column, { backgroundColor }, style]}>
      <TextProcessor
        enableLinks
        enablePhone
        textStyle={{ color, fontSize: FontSize.BODY }}
        // Blue can't be read on most of the colours that sections have.
        linkStyle={backgroundColor ? { color, textDecorationLine: 'underline' } : styles.link}
      >
        {text}
      </TextProcessor>
      {image && (
        <Pressable accessibilityLabel={t('open')} style={dimmedWhilePressed(undefined)} onPress={() => open(image)}>
          <Image source={image.downloadUrl} preferredSize="medium" contentFit="cover" style={styles.image} />
          <View style={styles.expand}>
            <Icon name="expand-06" color="WHITE" />
          </View>
        </Pressable>
      )}
      {element}
      {document && (
        <DocumentLoader type="view" trackingSource="schema element description" {...document}>
          <View style={styles.document}>
            <View style={styles.documentIcon}>
              <Icon name="file-04" />
            </View>
            <Text color={color} numberOfLines={1} style={styles.documentName}>
              {document.filename}
            </Text>
          </View>
        </DocumentLoader>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: Spacing.S8 },
  document: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8, minHeight: PixelSize.S48 },
  documentIcon: { padding: Spacing.S4, borderRadius: Radius.SMALL, backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  documentName: { flexShrink: 1 },
  link: { color: Color.BLUE_ZELFOR },
  image: { width: '100%', height: 164, borderRadius: Radius.SMALL },
  // Pictures may be white in that corner, too.
  expand: {
    position: 'absolute',
    right: Spacing.S8,
    bottom: Spacing.S8,
    padding: Spacing.S4,
    borderRadius: Radius.SMALL,
    backgroundColor: CAROUSEL_UI_BACKGROUND,
  },
});
