import type { RawUserContactInfo } from '../../backend/raw/calls';
import type { LoaderStatus } from '../loader/types';

/** The address and the number are there if the back end reveals them. */
export type UserContactInfos = RawUserContactInfo;

export type UserContactInfosEntry = {
  readonly item?: UserContactInfos;
  readonly error?: string;
  readonly status: LoaderStatus;
};

/** By user id. */
export type UserContactInfosState = Readonly<Record<string, UserContactInfosEntry>>;
