/*
 * Holds the selectable hospital levels and types, checked against the contract.
 */
import type { HospitalLevel, HospitalType } from 'contract/zvra/hospitals'

export const LEVELS: HospitalLevel[] = ['三甲', '三乙', '二甲', '二乙', '一级']
export const HOSPITAL_TYPES: HospitalType[] = ['公立医院', '私立医院']
