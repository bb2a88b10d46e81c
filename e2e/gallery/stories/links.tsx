/*
 * Runs sample messages through TextProcessor, which is asked to find links, mail addresses and
 * phone numbers. One screen shows short texts, with highlighting and with nothing enabled for
 * comparison; the other shows one very long text.
 */
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { Text } from 'shared/uiKit';
import { TextProcessor } from 'shared/uiKit/textProcessor';

const linkStyle = { color: '#2546CF', textDecorationLine: 'underline' } as const;
const all = { enableLinks: true, enableMail: true, enablePhone: true, linkStyle };

/**
 * The texts serve as React keys, so they must differ. The first and last are also used by index
 * below, so their order matters.
 */
const texts = [
  'Grue à tour: appelle Marc au 06 12 34 56 78 avant 8 h, le plan est sur https://plans.example/batiment-b/niveau-3?version=12',
  'Slab <2 m, call +44 20 7946 0958 or mail site@bau.example',
  'مرحبا، اتصل بي على 06 12 34 56 78 أو https://example.com/plan',
  'Marc (Grue) a le plan: https://plans.example/batiment-b, appelle Marc au 06 12 34 56 78',
];

function Found() {
  const [held, setHeld] = useState('');
  return (
    <ScrollView contentContainerStyle={{ padding: 16, gap: 12 }}>
      {texts.map((text) => (
        <View key={text} style={{ padding: 12, borderRadius: 12, backgroundColor: '#EEF3FB' }}>
          <TextProcessor {...all} onLongPress={(address) => setHeld(address)}>
            {text}
          </TextProcessor>
        </View>
      ))}
      <TextProcessor {...all} highlight={['plan', 'Marc', '(', '']}>
        {texts[3]}
      </TextProcessor>
      <TextProcessor>{texts[0]}</TextProcessor>
      <Text id="held">{held}</Text>
    </ScrollView>
  );
}

/**
 * Built once on load: 400 copies, each with a phone number, a link and an unbroken run of 100
 * letters.
 */
const longText = `${texts[0]} ${'a'.repeat(100)} `.repeat(400);

const Long = () => (
  <ScrollView>
    <TextProcessor {...all}>{longText}</TextProcessor>
  </ScrollView>
);

export const stories = { found: Found, long: Long };
