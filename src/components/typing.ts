import type { ComponentOptionsBase, DefineComponent, VNode } from 'vue'
/* eslint-disable @typescript-eslint/no-explicit-any */

/** Adds the types of slots to a component, so that other slots are errors. */
export type WithSlots<Component, Slots> = Component extends new (...given: any[]) => infer Instance
  ? new (...given: any[]) => Omit<Instance, '$slots'> & { $slots: Slots }
  : Component

/** Types for components whose props and slots depend on each other, such as `paged-list`. */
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
/** All options of a component. Unlike in Vue's own type, unknown names are errors. */
export interface Options extends Known<ComponentOptionsBase<any, any, any, any, any, any, any, any>> {
  props: unknown
}
