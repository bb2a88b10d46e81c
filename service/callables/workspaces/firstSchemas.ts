/*
 * Fills a new workspace with a task schema, a model of ready tasks, five forms and report
 * templates, all worded in the pool's language. makeFirstSchemas picks one row of texts and passes
 * it to listForms, which only describes the forms; the makers that create things are called in
 * makeFirstSchemas. Ids tie the steps together: the task schema has to be made before its model,
 * and all the schemas before the report templates that point at them.
 */
import { type Language, readLanguage } from '../../language';
import { column, type Makers, type SchemaElement, titleColumn } from '../../makers';

/**
 * This row is also the pattern for the type below. Without a const assertion its values count as
 * plain strings, which lets the other languages put in their own words.
 */
const english = {
  tasks: 'Tasks',
  task: 'Task',
  done: 'Done',
  assignee: 'Assigned to',
  dueDate: 'Due by',
  siteVisit: 'Site visit',
  safetyCheck: 'Safety check',
  delivery: 'Delivery',
  repair: 'Repair',
  handover: 'Handover',
  subject: 'Subject',
  date: 'Date',
  present: 'Present',
  notes: 'Notes',
  toPutRight: 'To be put right',
  supplier: 'Supplier',
  isComplete: 'Complete and undamaged',
  work: 'Work done',
  material: 'Material used',
  hours: 'Hours',
  photos: 'Photos',
  signature: 'Signature',
  customerSignature: "Customer's signature",
  smallJob: 'Small job',
  smallJobTasks: [
    'Order the material',
    'Take photos before the work',
    'Shut off water and power',
    'Clean up',
    'Hand over to the customer',
  ],
};
/**
 * A row that lacks a key, or has one too many, fails to compile. The length of smallJobTasks isn't
 * part of the type: a row with four entries would compile and give a model of four tasks.
 */
type Texts = typeof english;

const TEXTS: Record<Language, Texts> = {
  en: english,
  fr: {
    tasks: 'Tâches',
    task: 'Tâche',
    done: 'Fait',
    assignee: 'Affectée à',
    dueDate: 'Échéance',
    siteVisit: 'Visite de chantier',
    safetyCheck: 'Contrôle sécurité',
    delivery: 'Livraison',
    repair: 'Dépannage',
    handover: 'Réception',
    subject: 'Objet',
    date: 'Date',
    present: 'Présents',
    notes: 'Notes',
    toPutRight: 'À corriger',
    supplier: 'Fournisseur',
    isComplete: 'Complète et en bon état',
    work: 'Travaux effectués',
    material: 'Matériel utilisé',
    hours: 'Heures',
    photos: 'Photos',
    signature: 'Signature',
    customerSignature: 'Signature du client',
    smallJob: 'Petit chantier',
    smallJobTasks: [
      'Commander le matériel',
      'Prendre des photos avant les travaux',
      'Couper l’eau et l’électricité',
      'Nettoyer',
      'Faire la réception avec le client',
    ],
  },
  it: {
    tasks: 'Attività',
    task: 'Attività',
    done: 'Fatto',
    assignee: 'Assegnata a',
    dueDate: 'Scadenza',
    siteVisit: 'Sopralluogo',
    safetyCheck: 'Controllo sicurezza',
    delivery: 'Consegna materiali',
    repair: 'Riparazione',
    handover: 'Consegna lavori',
    subject: 'Oggetto',
    date: 'Data',
    present: 'Presenti',
    notes: 'Note',
    toPutRight: 'Da sistemare',
    supplier: 'Fornitore',
    isComplete: 'Completa e integra',
    work: 'Lavori eseguiti',
    material: 'Materiale usato',
    hours: 'Ore',
    photos: 'Foto',
    signature: 'Firma',
    customerSignature: 'Firma del cliente',
    smallJob: 'Piccolo lavoro',
    smallJobTasks: [
      'Ordinare il materiale',
      'Fare foto prima dei lavori',
      'Chiudere acqua e corrente',
      'Pulire',
      'Consegnare al cliente',
    ],
  },
  de: {
    tasks: 'Aufgaben',
    task: 'Aufgabe',
    done: 'Erledigt',
    assignee: 'Für',
    dueDate: 'Fällig am',
    siteVisit: 'Begehung',
    safetyCheck: 'Sicherheit',
    delivery: 'Lieferung',
    repair: 'Reparatur',
    handover: 'Abnahme',
    subject: 'Betreff',
    date: 'Datum',
    present: 'Anwesend',
    notes: 'Notizen',
    toPutRight: 'Zu beheben',
    supplier: 'Lieferant',
    isComplete: 'Vollständig und unbeschädigt',
    work: 'Ausgeführte Arbeiten',
    material: 'Verbrauchtes Material',
    hours: 'Stunden',
    photos: 'Fotos',
    signature: 'Unterschrift',
    customerSignature: 'Unterschrift des Kunden',
    smallJob: 'Kleiner Auftrag',
    smallJobTasks: [
      'Material bestellen',
      'Vor der Arbeit fotografieren',
      'Wasser und Strom abstellen',
      'Aufräumen',
      'Dem Kunden übergeben',
    ],
  },
  es: {
    tasks: 'Tareas',
    task: 'Tarea',
    done: 'Hecho',
    assignee: 'Asignada a',
    dueDate: 'Fecha límite',
    siteVisit: 'Visita de obra',
    safetyCheck: 'Seguridad',
    delivery: 'Suministro',
    repair: 'Reparación',
    handover: 'Entrega de obra',
    subject: 'Asunto',
    date: 'Fecha',
    present: 'Presentes',
    notes: 'Notas',
    toPutRight: 'Por corregir',
    supplier: 'Proveedor',
    isComplete: 'Completo y en buen estado',
    work: 'Trabajos realizados',
    material: 'Material utilizado',
    hours: 'Horas',
    photos: 'Fotos',
    signature: 'Firma',
    customerSignature: 'Firma del cliente',
    smallJob: 'Obra pequeña',
    smallJobTasks: [
      'Pedir el material',
      'Hacer fotos antes de empezar',
      'Cortar el agua y la luz',
      'Limpiar',
      'Entregar al cliente',
    ],
  },
};

/**
 * Holds just what differs from form to form; ids are added when the schema is made.
 */
type Form = { name: string; elements: readonly SchemaElement[] };

/** The ready-made forms that the tour of the app tells newcomers of. */
function listForms(t: Texts): readonly Form[] {
  // Columns used by more than one form are built once and shared as the same objects, so changing
  // one in place would change it in the other forms too.
  const title = titleColumn(t.subject);
  const date = column('date', t.date, { type: 'date', displayTime: false });
  const photos = column('photos', t.photos, { type: 'attachment', mode: 'gallery', photoQualityHD: false });
  // The key is a parameter because a form can have several long texts: the repair form has 'work'
  // and 'material'.
  const text = (key: string, name: string) => column(key, name, { type: 'longText' });
  // The key is fixed, which is enough as long as no form has two signatures. The name says whose
  // signature it is.
  const signature = (name: string) => column('signature', name, { type: 'signature' });
  const present = column('present', t.present, { type: 'user', allowMultiple: true });
  const supplier = column('supplier', t.supplier, { type: 'shortText' });
  const isComplete = column('complete', t.isComplete, { type: 'checkbox' });
  const hours = column('hours', t.hours, { type: 'number' });
  const { work, material, toPutRight, notes, customerSignature } = t;
  // The schemas are made in this order, and the workspace test expects to find them in it when
  // sorted by index, after the tasks.
  return [
    { name: t.siteVisit, elements: [title, date, present, text('notes', notes), photos] },
    { name: t.safetyCheck, elements: [title, date, text('defects', toPutRight), photos, signature(t.signature)] },
    { name: t.delivery, elements: [title, supplier, date, isComplete, text('notes', notes), photos] },
    {
      name: t.repair,
      elements: [title, text('work', work), text('material', material), hours, photos, signature(customerSignature)],
    },
    { name: t.handover, elements: [title, date, text('defects', toPutRight), photos, signature(customerSignature)] },
  ];
}

/**
 * The part of a pool that is needed here, so that what makePool returns can be passed in as it is.
 */
type Pool = { id: string; language?: string; roomSchemaId: string };

/** A new workspace can list tasks, also from a model, and fill in forms at once, and have reports on them. */
export function makeFirstSchemas(
  make: Makers,
  { id: poolId, language, roomSchemaId }: Pool,
  createId: () => string,
): void {
  // The language can be absent, and readLanguage decides which row that means. With 'fr-FR' the
  // tests get the French row, so the tasks are called 'Tâches'.
  const t = TEXTS[readLanguage(language)];
  // The result is kept because its id goes into both the model and a report template. 'done' in
  // highlightedCheckbox is the key of the second column, so it has to follow a change of that key
  // but not a change of translation.
  const tasks = make.makeSchema({
    id: createId(),
    poolId,
    name: t.tasks,
    type: 'checkbox',
    highlightedCheckbox: 'done',
    elements: [
      titleColumn(t.task),
      column('done', t.done, { type: 'checkbox', mode: 'completion' }),
      column('assignee', t.assignee, { type: 'user', allowMultiple: true }),
      column('dueDate', t.dueDate, { type: 'date', displayTime: false }),
      column('photos', t.photos, { type: 'attachment', mode: 'gallery', photoQualityHD: false }),
    ],
  });
  // Each text becomes one modifier: 'Clean up' gives a title with columnType 'shortText' and value
  // 'Clean up'. The const assertion keeps columnType a literal type, where it would otherwise
  // widen to string.
  const modifiers = t.smallJobTasks.map((value) => ({ title: { columnType: 'shortText', value } as const }));
  make.makeSchemaTemplate({ id: createId(), poolId, schemaId: tasks.id, name: t.smallJob, modifiers });
  // The spread adds name and elements to a fresh id and the pool's id. Unlike the tasks, forms
  // pass neither a type nor a highlighted checkbox.
  const forms = listForms(t).map((form) => make.makeSchema({ id: createId(), poolId, ...form }));
  // One task schema, five forms and the room schema make seven rounds, so seven templates with
  // seven calls of createId.
  for (const schemaId of [tasks.id, ...forms.map(({ id }) => id), roomSchemaId]) {
    make.makeReportTemplate({ id: createId(), poolId, schemaId, variant: 'default', format: 'docx' });
  }
}
