/*
 * Builds the list of columns that a room's record has, in the language asked for. The texts come
 * from a table by language, while the keys of columns and statuses are the same in each, so code
 * can look them up whatever the language. The helpers for schema elements turn colour names into
 * values and number the choices. The columns still need a section around them, which gives them
 * their places.
 */
import type { Language } from '../language';
import { type Choices, column, options, type SchemaElement, titleColumn } from './schemaElements';

type Texts = {
  name: string;
  members: string;
  status: string;
  /**
   * The order matters, because roomColumns takes the three apart by position and ties each to its
   * fixed key.
   */
  statuses: readonly [toDo: string, inProgress: string, done: string];
  labels: string;
  /**
   * The type lets any string be a key, so the compiler does not notice when one language's keys
   * differ from the others'. Keep site, trade and office alike in each.
   */
  choices: Choices;
  responsible: string;
  address: string;
};

/** What the columns of a new workspace's rooms are called, and what there is to choose in them. */
const TEXTS: Record<Language, Texts> = {
  en: {
    name: 'Name',
    members: 'Members',
    status: 'Status',
    statuses: ['To do', 'In progress', 'Done'],
    labels: 'Labels',
    choices: { site: ['Site', 'orange'], trade: ['Trade', 'brown'], office: ['Office', 'grey'] },
    responsible: 'Responsible',
    address: 'Address',
  },
  fr: {
    name: 'Nom',
    members: 'Membres',
    status: 'Statut',
    statuses: ['À faire', 'En cours', 'Terminé'],
    labels: 'Étiquettes',
    choices: { site: ['Chantier', 'orange'], trade: ["Corps d'état", 'brown'], office: ['Bureau', 'grey'] },
    responsible: 'Responsable',
    address: 'Adresse',
  },
  it: {
    name: 'Nome',
    members: 'Membri',
    status: 'Stato',
    statuses: ['Da fare', 'In corso', 'Completato'],
    labels: 'Etichette',
    choices: { site: ['Cantiere', 'orange'], trade: ['Impresa', 'brown'], office: ['Ufficio', 'grey'] },
    responsible: 'Responsabile',
    address: 'Indirizzo',
  },
  de: {
    name: 'Name',
    members: 'Mitglieder',
    status: 'Status',
    statuses: ['Zu erledigen', 'In Arbeit', 'Erledigt'],
    labels: 'Labels',
    choices: { site: ['Baustelle', 'orange'], trade: ['Gewerk', 'brown'], office: ['Büro', 'grey'] },
    responsible: 'Verantwortlich',
    address: 'Adresse',
  },
  es: {
    name: 'Nombre',
    members: 'Miembros',
    status: 'Estado',
    statuses: ['Pendiente', 'En curso', 'Terminado'],
    labels: 'Etiquetas',
    choices: { site: ['Obra', 'orange'], trade: ['Oficio', 'brown'], office: ['Oficina', 'grey'] },
    responsible: 'Responsable',
    address: 'Dirección',
  },
};

/** The columns that the app looks for by their keys in the record of every room. */
export function roomColumns(language: Language): SchemaElement[] {
  const texts = TEXTS[language];
  const [toDo, inProgress, done] = texts.statuses;
  // The keys are what a record stores: makeRoom writes IN_PROGRESS as the status of a new room, so
  // renaming one here means changing it there. Their order gives the indexes 0, 1 and 2.
  const statuses = options({ TO_DO: [toDo, 'yellow'], IN_PROGRESS: [inProgress, 'blue'], DONE: [done, 'green'] });
  // One object can serve several columns, since column copies its properties instead of keeping
  // it.
  const fixed = { nonDeletable: true };
  // The order of this list becomes the order on the screen once a section numbers its elements.
  // The title needs no extra setting, as titleColumn already makes it nonDeletable.
  return [
    titleColumn(texts.name),
    column('members', texts.members, { type: 'roomProperty', property: 'members' }, fixed),
    column(
      'status',
      texts.status,
      { type: 'select', allowColor: true, allowMultiple: false, options: statuses },
      fixed,
    ),
    column(
      'labels',
      texts.labels,
      { type: 'select', allowColor: true, allowMultiple: true, options: options(texts.choices) },
      fixed,
    ),
    column('responsible', texts.responsible, { type: 'user', allowMultiple: false }, fixed),
    column('geolocation', texts.address, { type: 'geolocation' }, fixed),
  ];
}
