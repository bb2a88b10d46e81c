import { initializeApp } from 'firebase/app';
import { environment } from '../environment';

/** Identity and live documents belong to one cloud project, and documents are read with the identity's token. */
export const firebaseApp = initializeApp(environment.FIREBASE.APP_CONFIG);
