import type { IconName } from '@/components/control/AppIcon.vue'
import type { ConsultOrder } from '@/utils/services/consultations'

const typeIcons: Record<number, IconName | undefined> = { 1: 'message', 2: 'flash', 3: 'stethoscope', 4: 'history' }

const VIDEO = 2

export const consultIcon = ({ consult_type, consult_model }: ConsultOrder): IconName =>
  (consult_model === VIDEO ? 'video' : typeIcons[Number(consult_type)]) ?? 'message'
