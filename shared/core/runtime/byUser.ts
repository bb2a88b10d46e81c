/** What several people have on one device: by user id, then by an id that it has for them. */
export type ByUser<Value> = Readonly<Record<string, Readonly<Record<string, Value>>>>;

/** Gives everybody's with one user's new value. Without a value, that user has nothing there any more. */
export function withOwn<Value>(
  everybodys: ByUser<Value> | undefined,
  userId: string,
  id: string,
  value: Value | undefined,
): ByUser<Value> {
  const { [id]: _, ...others } = everybodys?.[userId] ?? {};
  return { ...everybodys, [userId]: value === undefined ? others : { ...others, [id]: value } };
}
