export { useUserContactInfos } from './useUserContactInfos';
