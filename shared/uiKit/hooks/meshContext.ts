import {
  type Context,
  createContext,
  useCallback,
  useContext,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';

type Mesh<Fields> = { current: Fields; readonly listeners: Set<() => void> };

/** A context whose readers may pick a part of its value, and are drawn again only when that part changes. */
export type MeshContext<Fields> = Context<Mesh<Fields> | undefined>;

export const createMeshContext = <Fields>(): MeshContext<Fields> => createContext<Mesh<Fields> | undefined>(undefined);

/** The value to give to the context's provider. The record may be a new one at every drawing. */
export function useMeshContextSetup<Fields>(fields: Fields): Mesh<Fields> {
  const [mesh] = useState<Mesh<Fields>>(() => ({ current: fields, listeners: new Set() }));
  // Already set while drawing: what is drawn along with the provider must not mix the old record with new props.
  mesh.current = fields;
  useLayoutEffect(() => {
    for (const listener of mesh.listeners) listener();
  });
  return mesh;
}

const isPlainRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/** Whether nothing changed but the record that holds the values. */
function isSame(before: unknown, after: unknown): boolean {
  if (Object.is(before, after)) return true;
  if (!isPlainRecord(before) || !isPlainRecord(after)) return false;
  const keys = Object.keys(after);
  return keys.length === Object.keys(before).length && keys.every((key) => Object.is(before[key], after[key]));
}

export function useMeshContext<Fields>(context: MeshContext<Fields>): Fields;
export function useMeshContext<Fields, Part>(context: MeshContext<Fields>, select: (fields: Fields) => Part): Part;
export function useMeshContext<Fields>(context: MeshContext<Fields>, select?: (fields: Fields) => unknown): unknown {
  const mesh = useContext(context);
  if (!mesh) throw new Error('Nothing provides this context here');
  const subscribe = useCallback(
    (listener: () => void) => {
      mesh.listeners.add(listener);
      return () => void mesh.listeners.delete(listener);
    },
    [mesh],
  );
  const last = useRef<unknown>(undefined);
  const read = () => {
    const part = select ? select(mesh.current) : mesh.current;
    if (!isSame(last.current, part)) last.current = part;
    return last.current;
  };
  return useSyncExternalStore(subscribe, read, read);
}
