import { afterEach, expect } from 'vitest'
import { takeProblems } from './journey'

// Softly: what throws here or later keeps the app from being put away, and the next try would go on in it.
afterEach(() => expect.soft(takeProblems()).toEqual([]))
