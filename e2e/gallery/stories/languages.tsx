import { useTranslation } from 'react-i18next';
import { ScrollView } from 'react-native';
import { Button, Text } from 'shared/uiKit';

/** Some texts of each length. Those with placeholders keep them. */
function getKeys(texts: object): string[] {
  return Object.entries(texts)
    .flatMap(([key, text]) => (typeof text === 'string' ? [key] : []))
    .slice(0, 300);
}

function Line({ name }: { name: string }) {
  const { t } = useTranslation();
  return <Text>{t(name)}</Text>;
}

/** A long screen that changes its language. Its last line says which one it is in. */
function Screen() {
  const { i18n } = useTranslation();
  const next = i18n.language === 'de-DE' ? 'en-GB' : 'de-DE';
  return (
    <ScrollView contentContainerStyle={{ padding: 16, gap: 8 }}>
      <Button id="change" text={next} onPress={() => i18n.changeLanguage(next)} />
      {getKeys(i18n.getResourceBundle('en-GB', 'translation')).map((name) => (
        <Line key={name} name={name} />
      ))}
      <Text>Language: {i18n.language}</Text>
    </ScrollView>
  );
}

export const stories = { screen: Screen };
