/*
 * Translates the columns of rooms and their choices, by language, in the shape that roomColumns
 * takes as its first argument. There is no row for English, so a lookup with 'en' gives undefined.
 */
import type { roomColumns } from '../../makers';

/**
 * Taken from the parameter itself, so a change to roomColumns shows up here as a type error.
 * NonNullable drops the case of no texts being passed.
 */
type Texts = NonNullable<Parameters<typeof roomColumns>[0]>;

/** What the columns of a new workspace's rooms are called, and what there is to choose in them. */
export const roomColumnTexts: Readonly<Record<string, Texts>> = {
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
    labels: 'Etiketten',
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
