import AsyncStorage from '@react-native-async-storage/async-storage';
import { getReactNativePersistence, initializeAuth, type Persistence } from 'firebase/auth';
import { firebaseApp } from '../internal/firebaseApp';
import { connectAuth } from './connectAuth';

declare module 'firebase/auth' {
  /** The phone's form of the library has it; its types describe the browser's. */
  export function getReactNativePersistence(storage: typeof AsyncStorage): Persistence;
}

export const auth = connectAuth(initializeAuth(firebaseApp, { persistence: getReactNativePersistence(AsyncStorage) }));
