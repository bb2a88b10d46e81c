/*
 * Describes four checklists as plain data, ready to be spread into makeSchema together with an id
 * and a workspace. Each has its columns in order, built by the makers when the module loads.
 * Columns have a fixed key and a caption: the keys are what other settings point to, such as
 * highlightedCheckbox or a condition, so a key can't be renamed in one place alone. The const
 * assertions keep words such as 'checkbox' as exact types rather than any string.
 */
import { column, options, section, titleColumn } from '../../makers';

/**
 * The captions come from the caller, the keys don't. Both checklists that use this name 'done' as
 * their highlighted checkbox, which is the one inside this section.
 */
const completion = (name: string, done: string, signature: string) =>
  section('completion', name, [
    column('done', done, { type: 'checkbox', mode: 'completion', isLockingSection: true }),
    column('signature', signature, { type: 'signature' }),
  ]);

/**
 * Shared by all four checklists, so that the key and the automation are the same whatever the
 * caption says.
 */
const createdBy = (name: string) => column('createdBy', name, { type: 'user', automation: { behavior: 'createdBy' } });
const createdAt = (name: string) => column('createdAt', name, { type: 'date', automation: { behavior: 'createdAt' } });

/**
 * The cost column hangs on the priority column by its key, and on the option by 'urgent', not by
 * its caption 'Today'. A record with the priority ['urgent'] meets the condition, one with
 * ['normal'] doesn't. The value is a list although the column allows one choice only.
 */
export const defects = {
  name: 'Defects',
  description: 'What has to be put right before handover',
  icon: 'flag',
  type: 'checkbox',
  highlightedCheckbox: 'done',
  elements: [
    titleColumn('What is wrong?'),
    column('priority', 'Priority', {
      type: 'select',
      allowColor: true,
      allowMultiple: false,
      options: options({ low: ['Can wait', 'green'], normal: ['This week', 'yellow'], urgent: ['Today', 'red'] }),
    }),
    column('trades', 'Trades', {
      type: 'select',
      allowColor: true,
      allowMultiple: true,
      options: options({
        masonry: ['Masonry', 'brown'],
        electrical: ['Electrical', 'yellow'],
        plumbing: ['Plumbing', 'blue'],
        carpentry: ['Carpentry', 'green'],
        painting: ['Painting', 'orange'],
      }),
    }),
    column('assignee', 'Assigned to', { type: 'user', allowMultiple: true }),
    column('dueDate', 'To be done by', { type: 'date', displayTime: false }),
    column('place', 'Where', { type: 'geolocation' }),
    column('photos', 'Photos', { type: 'attachment', mode: 'gallery', photoQualityHD: false }),
    column('notes', 'Notes', { type: 'longText' }),
    column(
      'cost',
      'Cost',
      { type: 'currency' },
      {
        description: { text: 'Only asked for what has to be done today.' },
        condition: {
          type: 'composite',
          operator: 'and',
          conditions: [
            {
              type: 'couple-record',
              columnKey: 'priority',
              predicate: 'is',
              value: { columnType: 'select', value: ['urgent'] },
            },
          ],
        },
      },
    ),
    completion('Acceptance', 'Put right', 'Signature'),
    createdBy('Reported by'),
    createdAt('Reported on'),
  ],
} as const;

/**
 * The title is a running number with a prefix rather than something typed in. There is nothing to
 * tick off here, so the type is 'custom' and no checkbox is highlighted, unlike in the other
 * three.
 */
export const dailyLog = {
  name: 'Daily log',
  description: 'One for each day on site',
  icon: 'calendar',
  type: 'custom',
  elements: [
    titleColumn('Number', { type: 'shortText', automation: { behavior: 'autoIncrement', prefix: 'Day ' } }),
    column('day', 'Date', { type: 'date', displayTime: false }),
    column('weather', 'Weather', {
      type: 'select',
      allowColor: false,
      allowMultiple: false,
      options: options({ sun: ['Sunny', 'yellow'], cloud: ['Cloudy', 'grey'], rain: ['Rain', 'blue'] }),
    }),
    column('workers', 'People on site', { type: 'number' }),
    column('hours', 'Hours worked', { type: 'number', symbol: 'h' }),
    column('summary', 'What was done', { type: 'longText' }),
    column('photos', 'Photos', { type: 'attachment', mode: 'gallery', photoQualityHD: true }),
    createdBy('Written by'),
  ],
} as const;

/**
 * Has a completion checkbox of its own instead of the shared section, as no signature is wanted.
 * The highlighted key is therefore 'complete' and not 'done'. The time is shown along with the
 * date received.
 */
export const deliveries = {
  name: 'Deliveries',
  description: 'Goods received, with their delivery notes',
  icon: 'briefcase',
  type: 'checkbox',
  highlightedCheckbox: 'complete',
  elements: [
    titleColumn('Goods'),
    column('supplier', 'Supplier', { type: 'shortText' }),
    column('received', 'Received', { type: 'date', displayTime: true }),
    column('quantity', 'Quantity', { type: 'number', symbol: 'pallets' }),
    column('price', 'Price', { type: 'currency' }),
    column('note', 'Delivery note', { type: 'attachment', mode: 'list', photoQualityHD: false }),
    column('complete', 'Checked and complete', { type: 'checkbox', mode: 'completion' }),
    createdBy('Received by'),
  ],
} as const;

/**
 * A shorter counterpart of the defects, for the French workspace. Only the captions are
 * translated: the columns it has in common keep their keys, so the same key finds the same column
 * in both. Without a priority there is no cost column, whose condition would have nothing to refer
 * to.
 */
export const frenchDefects = {
  name: 'Réserves',
  description: 'À lever avant la réception',
  icon: 'flag',
  type: 'checkbox',
  highlightedCheckbox: 'done',
  elements: [
    titleColumn('Réserve'),
    column('assignee', 'Affectée à', { type: 'user', allowMultiple: true }),
    column('dueDate', 'À lever avant le', { type: 'date', displayTime: false }),
    column('photos', 'Photos', { type: 'attachment', mode: 'gallery', photoQualityHD: false }),
    completion('Réception', 'Levée', 'Signature'),
    createdBy('Signalée par'),
  ],
} as const;
