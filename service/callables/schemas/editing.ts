/*
 * Carries out edits on one stored schema, chiefly on its tree of sections and columns. An edit
 * passes from `changeElement` or a function beside it into `changeTree`, which checks the size of
 * the new tree, and on into `changeSchema`, which loads, checks rights and writes. Deleting skips
 * `changeTree` and goes to `changeSchema` directly. The tree is rebuilt rather than altered in
 * place, so a refusal thrown on the way leaves the stored schema untouched.
 */
import type { RawSchema, Stored } from 'shared/core/backend/raw';
import { notFound, Refusal } from '../../http/refusal';
import type { SchemaElement, Section } from '../../makers';
import { requireGranted } from '../rights';
import type { CallContext } from '../types';
import {
  copyElement,
  elementsIn,
  findElement,
  insertElement,
  isColumn,
  orderedElements,
  replaceElement,
} from './elements';

/** The app says this number to whoever meets it. */
const mostColumns = 300;

export function changeSchema(
  context: CallContext,
  id: string,
  change: (schema: Stored<RawSchema>) => Partial<Stored<RawSchema>>,
): { updatedAt: Date } {
  const schemas = context.documents.collection('schemas-projection-48');
  const schema = schemas.get(id)?.fields;
  if (!schema) throw notFound('Schema');
  requireGranted(context, schema.poolId, 'Schema.edit');
  // `updatedAt` comes after the spread, so a change can't override it. An empty change still
  // renews it.
  schemas.update(id, { ...change(schema), updatedAt: context.now });
  return { updatedAt: context.now };
}

function changeTree(context: CallContext, id: string, change: (root: Section) => Section) {
  return changeSchema(context, id, ({ rootSection }) => {
    const changed = change(rootSection);
    // The count is taken from the finished tree: 300 columns pass, 301 are refused, however the
    // extra ones came in.
    if (elementsIn(changed).filter(isColumn).length > mostColumns)
      throw new Refusal(400, 'MaxColumnCountExceededError');
    return { rootSection: changed };
  });
}

export const changeElement = (
  context: CallContext,
  id: string,
  key: string,
  change: (element: SchemaElement, root: Section) => SchemaElement,
) =>
  changeTree(context, id, (root) => {
    // Without this check `replaceElement` would hand back an equal tree for an unknown key, and
    // the call would seem to succeed.
    if (!findElement(root, key)) throw notFound('Element');
    return replaceElement(root, key, (element) => change(element, root));
  });

/** `make` is told the schema's tree as it was. */
export const addElement = (
  context: CallContext,
  id: string,
  sectionKey: string,
  index: number,
  make: (root: Section) => SchemaElement,
) =>
  changeElement(context, id, sectionKey, (section, root) => {
    if (section.elementType !== 'section') throw notFound('Section');
    // The section is numbered anew from 0, so an index past its end simply appends.
    return insertElement(section, make(root), index);
  });

type Move = { targetKey: string; sectionKey: string; afterKey?: string };

export const moveElement = (context: CallContext, id: string, { targetKey, sectionKey, afterKey }: Move) =>
  changeTree(context, id, (root) => {
    const target = findElement(root, targetKey);
    if (!target || target === root) throw notFound('Element');
    // A section that went into itself would leave the tree with all that it holds.
    if (findElement(target, sectionKey)) throw new Refusal(400, 'InsideItself');
    // The target is taken out before the place is worked out, so moving within one section counts
    // the remaining elements and doesn't leave a second one behind.
    const others = replaceElement(root, targetKey, () => undefined);
    const section = findElement(others, sectionKey);
    if (section?.elementType !== 'section') throw notFound('Section');
    // A missing or unknown `afterKey` gives -1 + 1 = 0, the front. Moving `a` behind `c` in `a, b,
    // c` leaves `b, c`, finds `c` at 1 and inserts at 2: `b, c, a`.
    const place = orderedElements(section).findIndex(({ key }) => key === afterKey) + 1;
    return replaceElement(others, sectionKey, () => insertElement(section, target, place));
  });

/** The copy follows its source. */
export const duplicateElement = (context: CallContext, id: string, key: string) =>
  changeTree(context, id, (root) => {
    const source = findElement(root, key);
    // The root lies in no section, so it finds no parent and can't be duplicated.
    const parent = [root, ...elementsIn(root)].find(
      (element) => element.elementType === 'section' && element.elements[key] !== undefined,
    );
    if (!source || parent?.elementType !== 'section') throw notFound('Element');
    const place = orderedElements(parent).findIndex((element) => element.key === key) + 1;
    return replaceElement(root, parent.key, () => insertElement(parent, copyElement(root, source), place));
  });

/** Records keep what they hold in it, out of sight. Whoever deletes what is gone already has what they want. */
export const deleteElement = (context: CallContext, id: string, key: string) =>
  changeSchema(context, id, (schema) => {
    const { rootSection } = schema;
    const element = findElement(rootSection, key);
    if (!element) return {};
    // A section takes everything below it along, so one undeletable column deep inside is enough
    // to refuse the whole deletion.
    const deleted = element.elementType === 'section' ? [element, ...elementsIn(element)] : [element];
    if (element === rootSection || deleted.some((each) => isColumn(each) && each.nonDeletable)) {
      throw new Refusal(400, 'NotDeletable');
    }
    // The highlight is cleared when its checkbox goes, also as part of a section, so that the
    // schema doesn't point at a column it no longer has.
    const isHighlighted =
      schema.collection === 'folder' && deleted.some((each) => each.key === schema.highlightedCheckbox);
    return {
      rootSection: replaceElement(rootSection, key, () => undefined),
      ...(isHighlighted && { highlightedCheckbox: undefined }),
    };
  });
