/** Why there is no place, which says what stands where its address would. */
export type NoLocationReason = 'loading-current-location' | 'loading-target-location' | 'blank' | 'invalid-location';
