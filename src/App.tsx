import { Text } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
export function App() {
  return (
    <GestureHandlerRootView>
      <Animated.View>
        <Text>hello</Text>
      </Animated.View>
    </GestureHandlerRootView>
  );
}
