import type { ComponentOptionsBase, DefineComponent, VNode } from 'vue'
/* eslint-disable @typescript-eslint/no-explicit-any */

/** A component that takes no other slots than it has. */
export type WithSlots<Component, Slots> = Component extends new (...given: any[]) => infer Instance
  ? new (...given: any[]) => Omit<Instance, '$slots'> & { $slots: Slots }
  : Component

/**
 * What a view gives and gets when a block's slots have the type of what it is given. Such a block exports a type `Tag`;
 * `paged-list` is an example.
 */
export type Given<Block extends { default: any }, Own> = Own & Omit<InstanceType<Block['default']>['$props'], keyof Own>
export type Drawn<Props, Slots> = VNode & { __ctx?: { props: Props; slots: Slots; emit: unknown } }

/** The shared blocks as `$refs` hold them. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- the type check fills it
export interface Blocks {}
/** A component whose template names these. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- it has nothing else
export type Holding<Refs> = DefineComponent<{}, { $refs: Refs }, {}, {}, {}>

type Known<Options> = { [Name in keyof Options as string extends Name ? never : Name]: unknown }
/** What Vue and the platform do with a component; Vue itself would take any name. */
export interface Options extends Known<ComponentOptionsBase<any, any, any, any, any, any, any, any>> {
  props: unknown
}
