/** True in the phone app, also where a browser draws it; false in a web app of its own. */
export const isNative = (): boolean => true;
