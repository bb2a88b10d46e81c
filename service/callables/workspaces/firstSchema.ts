/*
 * Gives a workspace a task schema worded in its language, and report templates for tasks and
 * rooms. The language picks a row of texts, the makers turn it into a schema, and the id of that
 * schema is then needed for its template.
 */
import { type Language, readLanguage } from '../../language';
import { column, type Makers, titleColumn } from '../../makers';

type Texts = { name: string; title: string; done: string; assignee: string; dueDate: string; photos: string };

/**
 * Being keyed by Language, the table fails to compile if a language has no row.
 */
const TEXTS: Record<Language, Texts> = {
  en: { name: 'Tasks', title: 'Task', done: 'Done', assignee: 'Assigned to', dueDate: 'Due by', photos: 'Photos' },
  fr: { name: 'Tâches', title: 'Tâche', done: 'Fait', assignee: 'Affectée à', dueDate: 'Échéance', photos: 'Photos' },
  it: {
    name: 'Attività',
    title: 'Attività',
    done: 'Fatto',
    assignee: 'Assegnata a',
    dueDate: 'Scadenza',
    photos: 'Foto',
  },
  de: { name: 'Aufgaben', title: 'Aufgabe', done: 'Erledigt', assignee: 'Für', dueDate: 'Fällig am', photos: 'Fotos' },
  es: {
    name: 'Tareas',
    title: 'Tarea',
    done: 'Hecho',
    assignee: 'Asignada a',
    dueDate: 'Fecha límite',
    photos: 'Fotos',
  },
};

type Pool = { id: string; language?: string; roomSchemaId: string };

/** A new workspace can list tasks at once, and have reports on them. */
export function makeFirstSchema(
  make: Makers,
  { id: poolId, language, roomSchemaId }: Pool,
  createId: () => string,
): void {
  const { name, title, done, assignee, dueDate, photos } = TEXTS[readLanguage(language)];
  // Column keys such as 'done' are the same in every language and only the names vary.
  // highlightedCheckbox refers to the key, so the two have to change together.
  const schema = make.makeSchema({
    id: createId(),
    poolId,
    name,
    type: 'checkbox',
    highlightedCheckbox: 'done',
    elements: [
      titleColumn(title),
      column('done', done, { type: 'checkbox', mode: 'completion' }),
      column('assignee', assignee, { type: 'user', allowMultiple: true }),
      column('dueDate', dueDate, { type: 'date', displayTime: false }),
      column('photos', photos, { type: 'attachment', mode: 'gallery', photoQualityHD: false }),
    ],
  });
  // Makes two templates, each with an id of its own. The room schema isn't made here: its id comes
  // with the pool.
  for (const schemaId of [schema.id, roomSchemaId]) {
    make.makeReportTemplate({ id: createId(), poolId, schemaId, variant: 'default', format: 'docx' });
  }
}
