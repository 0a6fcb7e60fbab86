import { afterEach, expect } from 'vitest'
import { takeProblems } from './journey'

// Before the app is closed: a journey that failed while it was being put away would not be tried again.
afterEach(() => expect(takeProblems()).toEqual([]))
