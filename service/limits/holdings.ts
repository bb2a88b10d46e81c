/** Counts what each caller holds at the moment. */
export function createHoldings() {
  const held = new Map<string, number>();
  return function add(who: string, amount: number): number {
    const total = (held.get(who) ?? 0) + amount;
    if (total > 0) held.set(who, total);
    else held.delete(who);
    return total;
  };
}
