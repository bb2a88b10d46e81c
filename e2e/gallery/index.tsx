import { AppRegistry, Text } from 'react-native';

AppRegistry.registerComponent('gallery', () => () => <Text>gallery</Text>);
AppRegistry.runApplication('gallery', { rootTag: document.getElementById('root') });
