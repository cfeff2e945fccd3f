import type { Id } from '@/utils/wire'

/** Whether a shop sells inside community groups only. To everybody else it just shows its goods. */
export const sellsToGroupsOnly = ({ activity_state }: { activity_state?: Id }) => Number(activity_state) === 2
