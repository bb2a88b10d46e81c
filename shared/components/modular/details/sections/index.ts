export { ModularDetailsContext, ModularDetailsContextProvider } from './collapseState';
export { ContextAwareSectionCollapsible, ContextAwareSectionSeparator } from './contextAwareSections';
export {
  DetailsSection,
  SectionHeader,
  SectionHeaderIconButton,
  SectionHeaderLabelButton,
} from './detailsSections';
export { ScrollViewStickyElement, SectionSpacer, SeparatedEditors } from './editorLists';
