export type QuickSignInAccounts = Readonly<Record<string, { name: string; email: string; password: string }>>;

/**
 * Reads the setting EXPO_PUBLIC_QUICK_SIGN_IN, which belongs into a file that isn't committed (.env.local):
 * {"CLAIRE_OWNER": {"name": "Claire, owner", "email": "…", "password": "…"}, …}
 */
export function readQuickSignInAccounts(setting = process.env.EXPO_PUBLIC_QUICK_SIGN_IN): QuickSignInAccounts {
  try {
    return setting ? JSON.parse(setting) : {};
  } catch {
    console.warn('EXPO_PUBLIC_QUICK_SIGN_IN is no JSON');
    return {};
  }
}
