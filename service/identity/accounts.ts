/*
 * Reads and changes the accounts of the identity database and keeps addresses and phone numbers in
 * one written form. What comes in is normalised and checked, then compared with what other
 * accounts hold, and stored in the normalised form; lookups normalise in the same way, so that
 * both sides meet. Rows become accounts in buildAccount, which leaves the password hash behind. A
 * second table marks an address that was given to an account with a phone number, until it is
 * proven or removed.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import type { Database } from '../database';
import { notFound } from '../http/refusal';
import { emailTaken, malformedEmail, refuse } from './refusals';
import { hashPassword, hashSecret, isPassword } from './secrets';
import type { Account } from './types';

const MINIMUM_PASSWORD_LENGTH = 6;
const Email = z.email().max(254);
/**
 * A plus sign, then seven to fifteen digits of which the first is not zero: +33612345678 fits,
 * 0612345678 does not.
 */
const PHONE_NUMBER = /^\+[1-9]\d{6,14}$/;

type Row = {
  user_id: string;
  email: string | null;
  phone_number: string | null;
  password_hash: string | null;
  created_at: number;
  /**
   * Joined by commas; null when the account has no link.
   */
  linked_provider_ids: string | null;
};

export type Accounts = ReturnType<typeof createAccounts>;

const normaliseEmail = (email: string) => email.trim().toLowerCase();
/**
 * "+33 (6) 12-34.56 78" becomes +33612345678. Letters stay, and then fail the pattern.
 */
const normalisePhoneNumber = (phoneNumber: string) => phoneNumber.replace(/[\s().-]/g, '');

export function requireEmail(email: string): string {
  const normalised = normaliseEmail(email);
  if (!Email.safeParse(normalised).success) throw malformedEmail();
  return normalised;
}

export function requirePhoneNumber(phoneNumber: string): string {
  const normalised = normalisePhoneNumber(phoneNumber);
  if (!PHONE_NUMBER.test(normalised)) throw refuse('INVALID_PHONE_NUMBER');
  return normalised;
}

export function requirePassword(password: string): void {
  if (password.length < MINIMUM_PASSWORD_LENGTH) throw refuse('WEAK_PASSWORD');
}

/**
 * The length has to be checked before hashing, since the hash no longer tells it.
 */
function hashNewPassword(password: string): string {
  requirePassword(password);
  return hashPassword(password);
}

/**
 * Turns nulls into undefined and derives the provider ids in a fixed order. A row with a password
 * hash, a phone number and a link to oidc.acme gives password, phone, oidc.acme.
 */
function buildAccount(row: Row): Account {
  return {
    userId: row.user_id,
    email: row.email ?? undefined,
    phoneNumber: row.phone_number ?? undefined,
    providerIds: [
      ...(row.password_hash ? ['password'] : []),
      ...(row.phone_number ? ['phone'] : []),
      ...(row.linked_provider_ids?.split(',') ?? []),
    ],
    createdAt: new Date(row.created_at),
  };
}

export function createAccounts(database: Database, now: () => Date) {
  // SQL takes no column name as a bound parameter, so it is written into the text; the type
  // confines it to these three.
  const prepareSelect = (column: 'user_id' | 'email' | 'phone_number') =>
    database.prepare<Row>(`
      SELECT *, (SELECT group_concat(provider_id) FROM identity_provider_links AS link
        WHERE link.user_id = account.user_id) AS linked_provider_ids
      FROM identity_accounts AS account WHERE ${column} = ?`);
  const selectById = prepareSelect('user_id');
  const selectByEmail = prepareSelect('email');
  const selectByPhoneNumber = prepareSelect('phone_number');
  const insert = database.prepare(`
    INSERT INTO identity_accounts (user_id, email, phone_number, password_hash, created_at) VALUES (?, ?, ?, ?, ?)`);
  const remove = database.prepare('DELETE FROM identity_accounts WHERE user_id = ?');

  const prepareUpdate = (column: 'email' | 'phone_number' | 'password_hash') => {
    const update = database.prepare(`UPDATE identity_accounts SET ${column} = ? WHERE user_id = ?`);
    return (userId: string, value: string) => {
      // SQLite also counts a row that gets the value it already had, so zero means that no account
      // has this id.
      if (update.run(value, userId).changes === 0) throw notFound('Account');
    };
  };
  const updateEmail = prepareUpdate('email');
  const updatePhoneNumber = prepareUpdate('phone_number');
  const updatePassword = prepareUpdate('password_hash');
  const removeEmail = database.prepare('UPDATE identity_accounts SET email = NULL WHERE user_id = ?');
  const selectClaim = database.prepare('SELECT 1 FROM identity_claimed_emails WHERE user_id = ?');
  const claimEmail = database.prepare('INSERT OR IGNORE INTO identity_claimed_emails VALUES (?)');
  const proveEmail = database.prepare('DELETE FROM identity_claimed_emails WHERE user_id = ?');
  const removePhoneNumber = database.prepare('UPDATE identity_accounts SET phone_number = NULL WHERE user_id = ?');

  const read = (row: Row | undefined) => row && buildAccount(row);
  const find = (userId: string) => read(selectById.get(userId));
  const findByEmail = (email: string) => read(selectByEmail.get(normaliseEmail(email)));
  const findByPhoneNumber = (phoneNumber: string) => read(selectByPhoneNumber.get(normalisePhoneNumber(phoneNumber)));

  // Gives the normalised address if nobody else holds it. The account of `userId` may hold it
  // already, so setting the same address again is accepted; without `userId`, as in `create`,
  // every holder is in the way.
  const requireFreeEmail = (email: string, userId?: string) => {
    const required = requireEmail(email);
    const holder = findByEmail(required);
    if (holder && holder.userId !== userId) throw emailTaken();
    return required;
  };
  const requireFreePhoneNumber = (phoneNumber: string, userId?: string) => {
    const required = requirePhoneNumber(phoneNumber);
    const holder = findByPhoneNumber(required);
    if (holder && holder.userId !== userId) throw refuse('FEDERATED_USER_ID_ALREADY_LINKED');
    return required;
  };

  return {
    find,
    findByEmail,
    findByPhoneNumber,
    /** Nothing for an unknown address and for a wrong password alike. */
    findByPassword(email: string, password: string): Account | undefined {
      // The raw row is needed here, because the built account lacks the hash.
      const row = selectByEmail.get(normaliseEmail(email));
      return isPassword(password, row?.password_hash) ? read(row) : undefined;
    },
    /** Returns its id. */
    create(fields: { userId?: string; email?: string; phoneNumber?: string; password?: string }): string {
      // A UUID without its hyphens has 32 hexadecimal digits, of which the first 28 are kept.
      const userId = fields.userId ?? randomUUID().replaceAll('-', '').slice(0, 28);
      // The checks run while the arguments are worked out, so a refused field throws before
      // anything is inserted.
      insert.run(
        userId,
        fields.email === undefined ? null : requireFreeEmail(fields.email),
        fields.phoneNumber === undefined ? null : requireFreePhoneNumber(fields.phoneNumber),
        fields.password === undefined ? null : hashNewPassword(fields.password),
        now().getTime(),
      );
      return userId;
    },
    setEmail: (userId: string, email: string) =>
      database.transaction(() => {
        // The old address must be read before the update, for the comparison below. An unknown id
        // gives an empty object here and fails in `updateEmail`.
        const { email: known, phoneNumber } = find(userId) ?? {};
        const required = requireFreeEmail(email, userId);
        updateEmail(userId, required);
        // Comes after the update, which throws for an unknown id. Setting the address that the
        // account already has adds no claim.
        if (phoneNumber && required !== known) claimEmail.run(userId);
      }),
    removeEmail(userId: string): void {
      removeEmail.run(userId);
      // The mark goes with the address; left behind, it would still report a claim on an account
      // without one.
      proveEmail.run(userId);
    },
    /** Whether the address is only the word of somebody who signs in by phone. */
    isEmailClaimed: (userId: string) => selectClaim.get(userId) !== undefined,
    proveEmail: (userId: string) => void proveEmail.run(userId),
    setPhoneNumber: (userId: string, phoneNumber: string) =>
      updatePhoneNumber(userId, requireFreePhoneNumber(phoneNumber, userId)),
    setPassword: (userId: string, password: string) => updatePassword(userId, hashNewPassword(password)),
    removePhoneNumber: (userId: string) => void removePhoneNumber.run(userId),
    /** Changes with the password. */
    credentialsOf: (userId: string) => hashSecret(selectById.get(userId)?.password_hash ?? ''),
    // An unknown id is passed over in silence, unlike in the updates above.
    delete: (userId: string) => void remove.run(userId),
  };
}
