/** Each value is from -1 to 1, unless stated otherwise. 0 changes nothing. */
export interface ColourChanges {
  warmth?: number
  /** Positive values towards pink, negative ones towards green. */
  tint?: number
  saturation?: number
  /**
   * Moves values away from .5: with 1, .75 becomes .5 + .25 * 1.6 = .9.
   */
  contrast?: number
  light?: number
  /** From 0 to 1. Turns dark areas grey, as in an old photo. */
  fade?: number
  /** A colour over the edges: red, green, blue and strength, each from 0 to 1. */
  edge?: [red: number, green: number, blue: number, strength: number]
}

/**
 * `part` is the share of the picture in use: .5 reads from .25 to .75. The y axis is turned, as
 * the video's first row is at 0 but the canvas counts from the bottom.
 */
const CORNERS = `
attribute vec2 corner;
uniform vec2 part;
varying vec2 at;
void main() {
  at = .5 + corner * part * .5;
  gl_Position = vec4(corner.x, -corner.y, 0., 1.);
}`
/**
 * Smooths first, so that likeness is judged by the video's own colours, and adds the edge last, so
 * that no tone changes it. A neighbour at a distance of .1 counts .2, from .125 on nothing; the
 * pixel itself counts 1, so `weight` is never 0. The edge starts at .3 from the middle and is
 * almost at full strength in the corners, about .78 away.
 */
const COLOURS = `
precision mediump float;
varying vec2 at;
uniform sampler2D picture;
uniform vec2 pixel;
uniform float smoothness, warmth, tint, saturation, contrast, light, fade;
uniform vec4 edge;
void main() {
  vec3 colour = texture2D(picture, at).rgb;
  if (smoothness > 0.) {
    // Only neighbours of a similar colour are mixed in, so that eyes and outlines stay sharp.
    vec3 sum = colour;
    float weight = 1.;
    for (int index = 0; index < 8; index++) {
      float turn = float(index) * 2.4;
      vec3 near = texture2D(picture, at + vec2(cos(turn), sin(turn)) * pixel * (1.5 + float(index) * 1.1)).rgb;
      float like = max(0., 1. - distance(near, colour) * 8.);
      sum += near * like;
      weight += like;
    }
    colour = mix(colour, sum / weight, smoothness);
    colour = mix(colour, 1. - (1. - colour) * (1. - colour * .22), smoothness);
  }
  colour += vec3(warmth, warmth * .25, -warmth) * .14 + vec3(tint, -tint, tint) * .08;
  float grey = dot(colour, vec3(.299, .587, .114));
  colour = mix(vec3(grey), colour, 1. + saturation);
  colour = (colour - .5) * (1. + contrast * .6) + .5 + light * .18;
  colour = mix(colour, colour * .8 + .17, fade);
  vec2 away = (gl_FragCoord.xy / vec2(WIDTH, HEIGHT) - .5) * vec2(1.15, 1.05);
  colour = mix(colour, edge.rgb, edge.a * smoothstep(.3, .78, length(away)));
  gl_FragColor = vec4(colour, 1.);
}`

/**
 * A canvas that changes the colours of a video and crops it to its own shape. Throws if the phone doesn't support it.
 */
export function createColourCanvas(width: number, height: number) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  // The buffer is preserved so that the canvas can still be read after the browser has shown it.
  const gl = canvas.getContext('webgl', { preserveDrawingBuffer: true, alpha: false })
  if (!gl) throw new Error('This browser has no WebGL')
  const program = gl.createProgram()
  // The size becomes part of the shader's text, 720 as 720.0. The edge is centred by it, so the
  // canvas has to keep its size.
  const sizes = COLOURS.replace('WIDTH', width.toFixed(1)).replace('HEIGHT', height.toFixed(1))
  for (const [kind, text] of [
    [gl.VERTEX_SHADER, CORNERS],
    [gl.FRAGMENT_SHADER, sizes],
  ] as const) {
    const shader = gl.createShader(kind)!
    gl.shaderSource(shader, text)
    gl.compileShader(shader)
    gl.attachShader(program, shader)
  }
  gl.linkProgram(program)
  gl.useProgram(program)
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 1, -1, -1, 1, 1, 1]), gl.STATIC_DRAW)
  // Location 0 counts on `corner` being the only attribute.
  gl.enableVertexAttribArray(0)
  gl.vertexAttribPointer(gl.getAttribLocation(program, 'corner'), 2, gl.FLOAT, false, 0, 0)
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture())
  // WebGL 1 reads pictures whose sides aren't powers of two, such as 1280 x 720, only with clamped
  // edges and without mipmaps; otherwise they are black.
  for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T]) gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE)
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR)
  const place = (name: string) => gl.getUniformLocation(program, name)
  const tones = ['warmth', 'tint', 'saturation', 'contrast', 'light', 'fade'] as const
  const uniforms = Object.fromEntries(
    [...tones, 'part', 'pixel', 'smoothness', 'edge'].map((name) => [name, place(name)]),
  )

  return {
    canvas,
    draw(video: HTMLVideoElement, grade: ColourChanges, { smoothness = 0, mirrored = false } = {}) {
      const { videoWidth, videoHeight } = video
      const shape = videoWidth / videoHeight / (width / height)
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGB, gl.RGB, gl.UNSIGNED_BYTE, video)
      // Crops the longer side evenly. A video of 1920 x 1080 on a canvas of 720 x 1280 has a shape
      // of 3.16, so the middle .316 of its width is used. A negative part swaps left and right.
      gl.uniform2f(uniforms.part, Math.min(1, 1 / shape) * (mirrored ? -1 : 1), Math.min(1, shape))
      gl.uniform2f(uniforms.pixel, 1 / videoWidth, 1 / videoHeight)
      gl.uniform1f(uniforms.smoothness, smoothness)
      // Uniforms keep their values between draws, so a missing tone is set to 0.
      for (const tone of tones) gl.uniform1f(uniforms[tone], grade[tone] ?? 0)
      gl.uniform4fv(uniforms.edge, grade.edge ?? [0, 0, 0, 0])
      gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4)
    },
    release: () => gl.getExtension('WEBGL_lose_context')?.loseContext(),
  }
}
