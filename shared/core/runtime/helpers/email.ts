const LOCAL_PART = /(?:[^<>()[\]\\.,;:\s@"]+(?:\.[^<>()[\]\\.,;:\s@"]+)*|".+")/s;
const DOMAIN = /(?:\[\d{1,3}(?:\.\d{1,3}){3}\]|(?:[A-Za-z\d-]+\.)+[A-Za-z]{2,})/;
const EMAIL = new RegExp(`^${LOCAL_PART.source}@${DOMAIN.source}$`, 's');

export const isEmailValid = (text: string): boolean => EMAIL.test(text);

export const validateEmail = (text: string): boolean => isEmailValid(text.toLowerCase());

/** Drops what no address holds, such as the blanks and marks that a keyboard or a contact adds. */
export const sanitizeEmail = (text: string): string => text.replace(/[^\w!#$%&'*+/=?^`{|}~.@-]/g, '').toLowerCase();
