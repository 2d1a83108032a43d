import type { ComponentOptionsBase, DefineComponent, VNode } from 'vue'
/* eslint-disable @typescript-eslint/no-explicit-any */

/** A component with typed slots, which refuses other slots. */
export type WithSlots<Component, Slots> = Component extends new (...given: any[]) => infer Instance
  ? new (...given: any[]) => Omit<Instance, '$slots'> & { $slots: Slots }
  : Component

/** Types of properties and slots that depend on each other. See `Tag` in `paged-list.vue`. */
export type TypedProps<Block extends { default: any }, Own> = Own &
  Omit<InstanceType<Block['default']>['$props'], keyof Own>
export type TypedNode<Props, Slots> = VNode & { __ctx?: { props: Props; slots: Slots; emit: unknown } }

/** The types of shared components in `$refs`. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- the type check fills it
export interface Blocks {}
/** A component whose template has these refs. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- it has nothing else
export type Holding<Refs> = DefineComponent<{}, { $refs: Refs }, {}, {}, {}>

type Known<Options> = { [Name in keyof Options as string extends Name ? never : Name]: unknown }
/** The options that Vue and the platform know. Vue itself accepts any name. */
export interface Options extends Known<ComponentOptionsBase<any, any, any, any, any, any, any, any>> {
  props: unknown
}
