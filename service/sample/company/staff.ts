/*
 * Lists the people of the sample company and derives their ids and phone numbers from that one
 * list. The keys of the list serve as user ids, and their order matters: it decides who comes
 * first and which number a person gets. Index 0 ends in 11, and the twelfth person's number ends
 * in 22.
 */
import type { RawPoolRole } from 'shared/core/backend/raw';

type Colleague = {
  firstName: string;
  lastName: string;
  /**
   * Either a plain key such as siteSupervisor, or "other:" followed by the job in free words.
   */
  job: string;
  role: RawPoolRole;
  color: string;
};

/** Numbers of this range belong to nobody: they are kept for films and books. */
export const phoneNumberOf = (index: number) => `+336399801${String(index + 11).padStart(2, '0')}`;

/** Whoever tries the app signs in as the first one. */
export const staff = {
  claire: { firstName: 'Claire', lastName: 'Marchand', job: 'headOfCompany', role: 'owner', color: '#2C72A5' },
  tom: { firstName: 'Tom', lastName: 'Whitfield', job: 'workSupervisor', role: 'administrator', color: '#27AA5E' },
  ines: { firstName: 'Inès', lastName: 'Benali', job: 'other:Office manager', role: 'administrator', color: '#CF7D24' },
  marco: { firstName: 'Marco', lastName: 'Rinaldi', job: 'siteSupervisor', role: 'standard', color: '#EC5F4F' },
  hannah: { firstName: 'Hannah', lastName: 'Osei', job: 'siteSupervisor', role: 'standard', color: '#6E529E' },
  luc: { firstName: 'Luc', lastName: 'Fontaine', job: 'other:Mason', role: 'standard', color: '#863B10' },
  priya: { firstName: 'Priya', lastName: 'Nair', job: 'other:Electrician', role: 'standard', color: '#920773' },
  jonas: { firstName: 'Jonas', lastName: 'Weber', job: 'other:Carpenter', role: 'standard', color: '#4FAA9F' },
  sofia: { firstName: 'Sofia', lastName: 'Almeida', job: 'other:Plumber', role: 'standard', color: '#3A83F7' },
  karim: { firstName: 'Karim', lastName: 'Haddad', job: 'other:Crane operator', role: 'standard', color: '#E9824F' },
  emma: { firstName: 'Emma', lastName: 'Lindqvist', job: 'other:Architect', role: 'standard', color: '#DD35CC' },
  paul: { firstName: 'Paul', lastName: 'Dumas', job: 'other:Client', role: 'external', color: '#84848B' },
} as const satisfies Record<string, Colleague>;

/**
 * The exact keys survive because the list is checked with satisfies; a type annotation of Record
 * would widen them to string.
 */
export type StaffId = keyof typeof staff;

/**
 * Object.keys returns these names in the order they are written above, so inserting somebody in
 * the middle shifts the phone numbers of all who follow. The cast is needed because Object.keys is
 * typed as plain strings.
 */
export const staffIds = Object.keys(staff) as StaffId[];
