/** Functions that want to be told, and the means to tell them. */
export class Listeners<Arguments extends readonly unknown[] = []> {
  private readonly registrations = new Set<(...args: Arguments) => unknown>();

  /** Returns the function that ends this registration, and only this one: a listener may be registered twice. */
  register(listener: (...args: Arguments) => unknown): () => void {
    const registration = (...args: Arguments) => listener(...args);
    this.registrations.add(registration);
    return () => {
      this.registrations.delete(registration);
    };
  }

  /** Resolves once every listener has finished. A listener that fails keeps nobody else from being told. */
  async trigger(...args: Arguments): Promise<void> {
    const outcomes = await Promise.allSettled([...this.registrations].map(async (tell) => tell(...args)));
    const failure = outcomes.find((outcome) => outcome.status === 'rejected');
    if (failure) throw failure.reason;
  }
}
