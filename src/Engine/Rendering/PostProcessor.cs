/*
 * Runs the full-screen passes between the drawn scene and its destination, and packs a finished
 * picture into a film texture. Finish first brings a multisampled scene down to one sample, then
 * derives a half-size blurred picture and an eighth-size glow if the effects ask for them, and
 * joins all in one last pass. Intermediate pictures are lent by the target pool. Each pass takes a
 * program into use, sets its textures and values, then calls Draw, which relies on the empty
 * vertex array bound at the start of Finish or ConvertForFilm.
 */
using System.Numerics;
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine.Rendering;

/// <summary>Turns the drawn scene into the shown picture: focus, glow, colours.</summary>
/// <param name="emptyArray">For triangles whose corners the shader works out itself.</param>
internal sealed class PostProcessor(
    GameWindow window, ShaderLibrary shaders, RenderTargetPool targets, uint linearSampler, uint nearestSampler, uint emptyArray)
{
    /// <summary>
    /// The f-number in the lens formula of Blur; a larger one gives less blur.
    /// </summary>
    private const float APERTURE = 5.6f;
    /// <summary>
    /// In millimetres, as is the focal length, so that their ratio turns a blur on the sensor into
    /// a share of the picture's height.
    /// </summary>
    private const float SENSOR_HEIGHT = 24;
    private const float GLOW_THRESHOLD = 0.82f;

    /// <summary>Pixels up to which a few samples fill the disc of a blur.</summary>
    private const float NARROW_BLUR = 4;

    private readonly GL _gl = window.GL;

    public void Finish(RenderTarget drawn, in View view, in PostEffects effects, in RenderArea target)
    {
        // A multisampled picture takes the long way even without effects, because Copy may scale,
        // and a multisampled source cannot be scaled by a blit.
        if (!effects.IsAny && drawn.Samples == 1)
        {
            Copy(drawn, target);
            return;
        }

        // Both stay off after Finish returns, so whatever draws next must set the state it needs.
        _gl.Disable(EnableCap.DepthTest);
        _gl.Disable(EnableCap.CullFace);
        _gl.BindVertexArray(emptyArray);

        var picture = Resolve(drawn, effects.HasFocus);
        var blurred = effects.HasFocus ? Blur(picture, view, effects) : null;
        var glow = effects.Glow > 0 ? CollectGlow(picture) : null;

        // Edges are smoothed by single texels, which would show as squares at another size.
        var hasSmoothEdges = drawn.Samples > 1;
        // A 1280 × 720 scene with one sample bound for 1920 × 1080 is finished at 1280 × 720 and
        // then stretched by Copy. With several samples the last pass draws straight at the
        // target's size.
        var isResized = !hasSmoothEdges && (drawn.Width, drawn.Height) != (target.Width, target.Height);
        // Before the pass is readied: a new target would take the place of one of its textures.
        var finished = isResized ? targets.Lend(drawn.Width, drawn.Height) : null;
        PrepareFinish(picture, blurred, glow, hasSmoothEdges, view, effects);
        if (finished is null)
        {
            Draw(target);
            return;
        }

        Draw(finished);
        Copy(finished, target);
    }

    /// <summary>
    /// Turns colours into what <see cref="YuvConverter"/> makes of them: first the brightness of each pixel, row by row from the top,
    /// then two colour values for each four pixels. Each texel holds four bytes of that.
    /// </summary>
    public void ConvertForFilm(uint picture, GpuTexture film)
    {
        // Undoes the packing: a film of 480 × 1620 texels stands for 1920 × 1080 pixels.
        // Brightness fills rows 0 to 1079, the colour values the 540 rows after them.
        var (width, height) = (film.Width * 4, film.Height * 2 / 3);
        _gl.Disable(EnableCap.DepthTest);
        _gl.Disable(EnableCap.CullFace);
        _gl.BindVertexArray(emptyArray);
        Convert("", nearestSampler, new RenderArea(film.Framebuffer, 0, 0, film.Width, height));
        Convert("COLORS", linearSampler, new RenderArea(film.Framebuffer, 0, height, film.Width, height / 2));

        void Convert(string values, uint sampler, in RenderArea area)
        {
            var program = shaders.Get("film", values);
            program.Use();
            program.SetTexture("Picture", picture, sampler);
            program.Set("Step", new Vector4(1f / width, 0, 0, 0));
            Draw(area);
        }
    }

    /// <summary>Readies the one pass that puts focus, glow and colours together.</summary>
    private void PrepareFinish(
        RenderTarget picture, RenderTarget? blurred, RenderTarget? glow, bool hasSmoothEdges, in View view, in PostEffects effects)
    {
        // SMOOTH is chosen when the scene came without multisampling, so that edges still need
        // smoothing in the shader.
        var program = shaders.Get("finish", (blurred is null, hasSmoothEdges) switch
        {
            (true, true) => "",
            (true, false) => "SMOOTH",
            (false, true) => "FOCUS",
            _ => "FOCUS SMOOTH"
        }, effects.ColorLookup is null ? "" : "LOOKUP");
        program.Use();
        program.SetTexture("Picture", picture.Color, linearSampler);
        program.SetTexture("Texels", picture.Color, nearestSampler);
        // Without glow or lookup the picture itself fills the texture slot, and the matching
        // amount below is 0.
        program.SetTexture("Glow", glow?.Color ?? picture.Color, linearSampler);
        program.SetTexture("Lookup", effects.ColorLookup?.GetHandle(window) ?? picture.Color, linearSampler);
        if (blurred is not null) program.SetTexture("Blurred", blurred.Color, linearSampler);
        // Only a background that is itself see-through lets the least alpha drop to 0; with none
        // or an opaque one it is 1.
        var leastAlpha = view.Background is { A: < 1 } ? 0 : 1;
        program.Set("Step", new Vector4(1f / picture.Width, 1f / picture.Height, effects.Contrast, leastAlpha));
        program.Set("Amounts", new Vector4(glow is null ? 0 : effects.Glow, effects.ColorLookup is null ? 0 : effects.Contribution,
            effects.Vignette, effects.ColorLookup?.Height ?? 2));
    }

    private void Copy(RenderTarget drawn, in RenderArea target)
    {
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, drawn.Framebuffer);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target.Framebuffer);
        _gl.BlitFramebuffer(0, 0, drawn.Width, drawn.Height, target.X, target.Y, target.X + target.Width, target.Y + target.Height,
            ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
    }

    private RenderTarget Resolve(RenderTarget drawn, bool needsDepth)
    {
        if (drawn.Samples == 1) return drawn;

        var single = targets.Lend(drawn.Width, drawn.Height, 1, needsDepth);
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, drawn.Framebuffer);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, single.Framebuffer);
        // Depth is carried over only for Blur, which reads it. OpenGL allows depth in a blit only
        // with the Nearest filter.
        var mask = ClearBufferMask.ColorBufferBit | (needsDepth ? ClearBufferMask.DepthBufferBit : 0);
        _gl.BlitFramebuffer(0, 0, drawn.Width, drawn.Height, 0, 0, drawn.Width, drawn.Height, mask, BlitFramebufferFilter.Nearest);
        return single;
    }

    private RenderTarget Blur(RenderTarget picture, in View view, in PostEffects effects)
    {
        var (width, height) = (Math.Max(picture.Width / 2, 1), Math.Max(picture.Height / 2, 1));
        var (measured, blurred) = (targets.Lend(width, height), targets.Lend(width, height));
        // Metres become millimetres. Keeping the focus at least 1 mm beyond the focal length stops
        // the divisor below from reaching zero.
        var focus = MathF.Max(effects.FocusDistance * 1000, effects.FocalLength + 1);
        var spread = effects.FocalLength * effects.FocalLength / (APERTURE * (focus - effects.FocalLength));
        // Blur radius, in rows of the half-size picture, of things infinitely far away. A 50 mm
        // lens focused at 2 m spreads them over 2500 / (5.6 × 1950) ≈ 0.229 mm, which at 540 rows
        // is about 2.6 and stays narrow; 85 mm gives about 7.6 and takes the WIDE variant.
        var farBlur = spread / SENSOR_HEIGHT * height / 2;

        var measure = shaders.Get("focus", "MEASURE", effects.Dimming > 0 ? "DIMMED" : "");
        measure.Use();
        measure.SetTexture("Picture", picture.Color, linearSampler);
        measure.SetTexture("Depth", picture.Depth, linearSampler);
        measure.Set("Lens", new Vector4(view.Near, view.Far, effects.FocusDistance, farBlur));
        Draw(measured);

        var gather = shaders.Get("focus", farBlur > NARROW_BLUR ? "WIDE" : "");
        gather.Use();
        BlurInto(gather, measured, blurred, new Vector4(1f / width, 1f / height, 1 - effects.Dimming, 0));
        return blurred;
    }

    private RenderTarget CollectGlow(RenderTarget picture)
    {
        var (width, height) = (Math.Max(picture.Width / 8, 1), Math.Max(picture.Height / 8, 1));
        var (glow, spare) = (targets.Lend(width, height), targets.Lend(width, height));

        var bright = shaders.Get("bright");
        bright.Use();
        bright.SetTexture("Picture", picture.Color, linearSampler);
        bright.Set("Step", new Vector4(2f / picture.Width, 2f / picture.Height, 0, 0));
        bright.Set("Threshold", new Vector4(GLOW_THRESHOLD));
        Draw(glow);

        var blur = shaders.Get("blur");
        blur.Use();
        // Each round blurs across into spare and down back into glow, so the result ends in glow.
        // The second round steps twice as far and widens the halo cheaply.
        for (var reach = 1; reach <= 2; reach++)
        {
            BlurInto(blur, glow, spare, new Vector4((float)reach / width, 0, 0, 0));
            BlurInto(blur, spare, glow, new Vector4(0, (float)reach / height, 0, 0));
        }

        return glow;
    }

    /// <summary>
    /// The program must already be in use, and from and to must differ, since a pass cannot
    /// reliably read the texture it writes.
    /// </summary>
    private void BlurInto(ShaderProgram blur, RenderTarget from, RenderTarget to, Vector4 step)
    {
        blur.SetTexture("Picture", from.Color, linearSampler);
        blur.Set("Step", step);
        Draw(to);
    }

    private void Draw(RenderTarget target) => Draw(new RenderArea(target.Framebuffer, 0, 0, target.Width, target.Height));

    private void Draw(in RenderArea target)
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.Framebuffer);
        _gl.Viewport(target.X, target.Y, (uint)target.Width, (uint)target.Height);
        // One triangle covers the area; the viewport clips it, so the two film passes leave each
        // other's rows alone.
        _gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }
}
