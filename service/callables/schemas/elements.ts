import type { RawCondition, Stored } from 'shared/core/backend/raw';
import type { Column, SchemaElement, Section } from '../../makers';

type Condition = Stored<RawCondition>;

/** The element itself, or the one below it with that key. */
export function findElement(element: SchemaElement, key: string): SchemaElement | undefined {
  if (element.key === key) return element;
  if (element.elementType === 'column') return undefined;
  for (const child of Object.values(element.elements)) {
    const found = findElement(child, key);
    if (found) return found;
  }
  return undefined;
}

/** Every section and column below, in no order. */
export const elementsIn = (section: Section): SchemaElement[] =>
  Object.values(section.elements).flatMap((element) =>
    element.elementType === 'section' ? [element, ...elementsIn(element)] : [element],
  );

/** The tree with that element changed, or without it when nothing comes back. */
export function replaceElement<Element extends SchemaElement>(
  tree: Element,
  key: string,
  change: (element: SchemaElement) => SchemaElement | undefined,
): Element {
  if (tree.key === key) return (change(tree) ?? tree) as Element;
  if (tree.elementType === 'column') return tree;
  const elements = Object.values(tree.elements).flatMap((element) => {
    const changed = element.key === key ? change(element) : replaceElement(element, key, change);
    return changed ? [[changed.key, changed] as const] : [];
  });
  return { ...tree, elements: Object.fromEntries(elements) };
}

export const orderedElements = ({ elements }: Section) => Object.values(elements).sort((a, b) => a.index - b.index);

/** Puts the element at that place among those of the section, and numbers them anew. */
export function insertElement(section: Section, element: SchemaElement, place: number): Section {
  const elements = orderedElements(section);
  elements.splice(place, 0, element);
  return { ...section, elements: Object.fromEntries(elements.map((each, index) => [each.key, { ...each, index }])) };
}

function renameIn(condition: Condition, names: ReadonlyMap<string, string>): Condition {
  if (condition.type === 'composite') {
    return { ...condition, conditions: condition.conditions.map((each) => renameIn(each, names)) };
  }
  if (!('columnKey' in condition)) return condition;
  return { ...condition, columnKey: names.get(condition.columnKey) ?? condition.columnKey };
}

/**
 * A copy with keys of its own, each the source's with "_" appended as often as it takes. What depended on a column inside
 * depends on that column's copy.
 */
export function copyElement(root: Section, source: SchemaElement): SchemaElement {
  const all = elementsIn(root);
  const rename = (taken: ReadonlySet<string>, name: string): string => {
    const next = `${name}_`;
    return taken.has(next) ? rename(taken, next) : next;
  };
  const keys = new Set(all.map(({ key }) => key));
  const reportKeys = new Set(all.map(({ reportKey }) => reportKey));
  const copied = source.elementType === 'section' ? [source, ...elementsIn(source)] : [source];
  const names = new Map(copied.map(({ key }) => [key, rename(keys, key)]));

  const copy = (element: SchemaElement): SchemaElement => {
    const condition = element.condition && (renameIn(element.condition, names) as typeof element.condition);
    const key = names.get(element.key) ?? element.key;
    const renamed = { ...element, key, reportKey: rename(reportKeys, element.reportKey), condition };
    if (renamed.elementType === 'column') return renamed;
    const elements = Object.values(renamed.elements).map(copy);
    return { ...renamed, elements: Object.fromEntries(elements.map((each) => [each.key, each])) };
  };
  return copy(source);
}

/** A name for report templates that no other element has: "What is wrong?" becomes "what_is_wrong". */
export function toReportKey(root: Section, name: string): string {
  const words = name.normalize('NFKD').replace(/\p{M}/gu, '').toLowerCase();
  const start = words.replace(/[^\p{L}\p{N}]+/gu, '_').replace(/^_|_$/g, '') || 'field';
  const taken = new Set(elementsIn(root).map(({ reportKey }) => reportKey));
  for (let count = 1; ; count += 1) {
    const reportKey = count === 1 ? start : `${start}_${count}`;
    if (!taken.has(reportKey)) return reportKey;
  }
}

export const isColumn = (element: SchemaElement): element is Column => element.elementType === 'column';
