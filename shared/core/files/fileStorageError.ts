/** The device can't take a file: as a rule it has no space left. */
export class FileStorageError extends Error {
  override name = 'FileStorageError';

  constructor(reason: string, options?: ErrorOptions) {
    super(`FileStorageError: ${reason}`, options);
  }
}
