/*
 * Lays out two scrolling pages for looking at text and icons. One goes through sizes, weights,
 * nested runs, shortened lines and a callout, the other through the icon set.
 */
import { ScrollView, View } from 'react-native';
import {
  Callout,
  FontSize,
  Icon,
  IconAsText,
  type IconName,
  NonAccessibleText,
  StyledNestedText,
  selectionJson,
  Text,
} from 'shared/uiKit';

/**
 * Holds an umlaut, an accent, a superscript and a long dash, so that each size and weight is also
 * seen with characters beyond ASCII.
 */
const sample = 'Grue à tour, 12 m² – Übergabe am Dienstag';

/**
 * Sizes follow the keys of FontSize, whereas weights are listed by hand and a new one has to be
 * added. The narrow box puts a long file name beside a short one, both with the ellipsis in the
 * middle.
 */
const Sizes = () => (
  <ScrollView contentContainerStyle={{ padding: 16, gap: 12 }}>
    {Object.keys(FontSize).map((size) => (
      <Text key={size} size={size as keyof typeof FontSize}>
        {size}: {sample}
      </Text>
    ))}
    {(['light', 'regular', 'medium', 'bold'] as const).map((weight) => (
      <Text key={weight} weight={weight}>
        {weight}: {sample}
      </Text>
    ))}
    <NonAccessibleText>{sample}</NonAccessibleText>
    <Text color="FONT_LOW_EMPHASIS">
      Runs take their size and colour from <Text weight="bold">the text around</Text>, icons{' '}
      <IconAsText iconName="locked-fill" color="YELLOW_EARTH" /> too
    </Text>
    <StyledNestedText
      size="MEDIUM"
      parts={['Anna ', { text: 'finished', weight: 'bold', color: 'GREEN_LAGOON' }, ' the formwork']}
    />
    <View style={{ width: 200 }}>
      <Text numberOfLines={1}>{sample}</Text>
      <Text numberOfLines={1} ellipsizeMode="middle">
        Plan d'exécution du bâtiment B niveau 3.pdf
      </Text>
      <Text numberOfLines={1} ellipsizeMode="middle">
        Plan.pdf
      </Text>
      <Text numberOfLines={1} ellipsizeMode="middle" size={10} style={{ maxWidth: 48 }}>
        Plan d'exécution du bâtiment B niveau 3.pdf
      </Text>
      <Text numberOfLines={2}>{`${sample} ${sample}`}</Text>
    </View>
    <Callout backgroundColor="BLUE_COOL" borderColor="BLUE_VISTA" style={{ padding: 12 }}>
      <Text size="MEDIUM">A callout</Text>
    </Callout>
  </ScrollView>
);

/**
 * At 20% of the width each, five icons share a row. Object.keys gives plain strings, hence the
 * cast.
 */
const Icons = () => (
  <ScrollView contentContainerStyle={{ flexDirection: 'row', flexWrap: 'wrap', padding: 8 }}>
    {(Object.keys(selectionJson) as IconName[]).map((name) => (
      <View key={name} style={{ width: '20%', alignItems: 'center', padding: 4, gap: 4 }}>
        <Icon name={name} />
        <Text size={9} numberOfLines={1}>
          {name}
        </Text>
      </View>
    ))}
  </ScrollView>
);

export const stories = { sizes: Sizes, icons: Icons };
