export { AnimatedGrowingBox, SimpleAnimatedGrowingBox } from './growingBoxes';
export { ListSearchBar } from './ListSearchBar';
export { ContainedSearchBar, PlainSearchBar } from './plainSearchBars';
export { SearchBar } from './SearchBar';
export { ClearButton } from './SearchField';
export { styleObject as searchInputStyleObject } from './styleObject';
