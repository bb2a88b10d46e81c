import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { creditsAddress } from './tiles';

/** Who made the map: its licence wants that said on it. The back end knows whose tiles it hands out. */
export function Credits() {
  const [text, setText] = useState('');
  useEffect(() => {
    let isGone = false;
    fetch(creditsAddress)
      .then((answer) => (answer.ok ? answer.text() : ''))
      // Without network there are no tiles either.
      .catch(() => '')
      .then((credits) => !isGone && setText(credits));
    return () => {
      isGone = true;
    };
  }, []);
  return (
    text !== '' && (
      <View pointerEvents="none" style={styles.place}>
        <Text style={styles.text}>{text}</Text>
      </View>
    )
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, bottom: 0, maxWidth: '70%', paddingHorizontal: 4, backgroundColor: '#fffb' },
  text: { fontSize: 10, color: '#5b5852' },
});
