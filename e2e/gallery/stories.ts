import type { ComponentType } from 'react';

type Stories = Readonly<Record<string, ComponentType>>;
type Modules = { keys(): string[]; (path: string): { stories: Stories } };

/** Every file of the folder adds its stories, as "file/story". */
const modules = (require as unknown as { context(folder: string, deep: boolean, pattern: RegExp): Modules }).context(
  './stories',
  false,
  /\.tsx$/,
);

export const stories: Stories = Object.fromEntries(
  modules.keys().flatMap((path) => {
    const family = path.replace(/^\.\/|\.tsx$/g, '');
    return Object.entries(modules(path).stories).map(([name, Story]) => [`${family}/${name}`, Story]);
  }),
);
