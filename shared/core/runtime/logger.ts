/** Console output under a module's name, switched on logger by logger. */
export class Logger {
  isEnabled = false;
  /** What every console line of this logger says first. */
  readonly formattedNameSpace: readonly string[];

  constructor(
    protected readonly module: string,
    protected readonly namespaces: readonly string[] = [],
  ) {
    this.formattedNameSpace = [`[${[module, ...namespaces].join(' / ')}]`];
  }

  static create(module: string, ...namespaces: string[]): Logger {
    return new Logger(module, namespaces);
  }

  setEnabled(isEnabled: boolean): this {
    this.isEnabled = isEnabled;
    return this;
  }

  /** Takes over whether this logger is enabled now; later changes don't reach it. */
  createSubLogger(namespaces: readonly string[]): Logger {
    return new Logger(this.module, [...this.namespaces, ...namespaces]).setEnabled(this.isEnabled);
  }

  log(...values: unknown[]): void {
    if (this.isEnabled) console.log('I', ...this.formattedNameSpace, ...values);
  }

  warn(...values: unknown[]): void {
    if (this.isEnabled) console.warn('W', ...this.formattedNameSpace, ...values);
  }

  error(...values: unknown[]): void {
    if (this.isEnabled) console.error('E', ...this.formattedNameSpace, ...values);
  }
}
