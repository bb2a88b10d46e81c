/** Names of the actions that carry a feature's operations. */
export const ReduxBundleHelper = {
  getActionPrefix: (featureName: string) => `${featureName}/operations/`,

  getOperationNameFromActionType(featureName: string, type: string): string | undefined {
    const prefix = ReduxBundleHelper.getActionPrefix(featureName);
    return type.startsWith(prefix) ? type.slice(prefix.length) : undefined;
  },
};
