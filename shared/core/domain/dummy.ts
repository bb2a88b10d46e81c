import type { Attachment } from './attachment';

/** The entity on which offline operations are tried out. */
export type Dummy = {
  id: string;
  name: string;
  files: readonly Attachment[];
  updatedAt: Date;
};
