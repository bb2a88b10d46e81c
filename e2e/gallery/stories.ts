import type { ComponentType } from 'react';

type Modules = {
  keys(): string[];
  (path: string): { stories: Readonly<Record<string, ComponentType>> };
};

/** Every file of the folder adds its stories, as "file/story". */
const modules = (require as unknown as { context(folder: string, deep: boolean, pattern: RegExp): Modules }).context(
  './stories',
  false,
  /\.tsx$/,
);

/** Loads that story's file alone: the others may be half written. */
export function findStory(name: string): ComponentType | undefined {
  const [family, story] = name.split('/');
  const path = `./${family}.tsx`;
  return story && modules.keys().includes(path) ? modules(path).stories[story] : undefined;
}

export const listStories = (): string[] =>
  modules.keys().flatMap((path) => {
    const family = path.replace(/^\.\/|\.tsx$/g, '');
    return Object.keys(modules(path).stories).map((story) => `${family}/${story}`);
  });
