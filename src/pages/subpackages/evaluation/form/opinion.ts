import type { TagPreset } from '@/api/order-evaluation'
import { toNumber } from '@/utils/numeric'

/** What the customer says about a goods, a store or a rider. */
export interface Opinion {
  /** Stars, or the level of a rider; 0: not rated. */
  score: number
  tags: string[]
  content: string
  /** Addresses of the uploaded pictures. */
  pictures: string[]
}

export const newOpinion = (): Opinion => ({ score: 0, tags: [], content: '', pictures: [] })

/** Finds the tags and the placeholder text for a score. */
export function findPreset(presets: TagPreset[], kind: 'star_num' | 'satisfaction_level', score: number) {
  return presets.find(preset => toNumber(preset[kind]) === score)
}
