import { FileStorageError } from './fileStorageError';

/** Cameras, file systems and browsers each have their own words for it. */
export const isPhoneFull = (error: unknown): boolean =>
  error instanceof FileStorageError ||
  /ENOSPC|no space|INSUFFICIENT_STORAGE|failed to write|quota/i.test(String(error));
