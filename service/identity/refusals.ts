import { Refusal } from '../http/refusal';

/** The client's authentication library knows these by their text, so that is the message. */
export const refuse = (message: string) => new Refusal(400, message);
export const malformedEmail = () => new Refusal(400, 'MalformedEmailAddress', 'INVALID_EMAIL');
export const emailTaken = () => new Refusal(409, 'MailAlreadySetOnAnotherAccount', 'EMAIL_EXISTS');
export const tooManyAttempts = () => new Refusal(429, 'TOO_MANY_ATTEMPTS_TRY_LATER');
