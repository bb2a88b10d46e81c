/** React Native's own `fetch` hands over an answer only once it has ended; this one lets it be read as it comes. */
export { fetch } from 'expo/fetch';
