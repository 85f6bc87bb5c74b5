/*
 * Turns a DrawList into a picture by way of OpenGL. Render uploads the values of the frame, fills
 * the shadow map, draws solid entries, backdrop or sky and then transparent entries into a lent
 * target, and lets PostProcessor carry the result into the requested area. DrawOver and
 * DrawOverlay instead draw straight into an area that already holds a picture. Lights must be
 * uploaded and _order sorted before DrawEntries runs, since it reads both. All paths share one
 * OpenGL state, so each begins with a reset and finishes with End.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine.Rendering;

/// <summary>Draws a list of meshes, lamps and quads as one camera sees them: shadow, surfaces, sky, transparent things, finish.</summary>
public sealed class SceneRenderer
{
    /// <summary>Seconds after which the shaders' time starts over, since it must stay exact after a long evening.</summary>
    internal const double SHADER_HOUR = 3600;

    /// <summary>
    /// Holds one renderer, for the window asked for last. Asking Of for another window replaces it,
    /// and the new one starts with no compiled shaders and no pooled targets.
    /// </summary>
    private static SceneRenderer? s_latest;

    private readonly GameWindow _window;
    private readonly GL _gl;
    private readonly ShaderLibrary _shaders;
    private readonly RenderTargetPool _targets;
    private readonly PostProcessor _post;
    private readonly LightSets _lights;
    private readonly QuadRenderer _quads;
    private readonly DrawOrder _order = new();
    /// <summary>
    /// Handed to ShaderProgram.Apply for the texture uniforms that a material leaves unset.
    /// </summary>
    private readonly Texture _white = new(1, 1);
    /// <summary>
    /// The empty array has no vertex buffers. OpenGL's core profile still wants some vertex array
    /// bound, so the sky, the backdrop and overlays draw with this one and their shaders have only
    /// the vertex index to go by.
    /// </summary>
    private readonly uint _frameBlock, _emptyArray;
    /// <summary>
    /// A sampler object overrides the filter and wrapping of whatever texture is bound to the same
    /// unit, so one texture can be read in different ways by different passes.
    /// </summary>
    private readonly uint _repeat, _clamp, _nearest;

    private ShadowMap? _shadowMap;

    private SceneRenderer(GameWindow window)
    {
        (_window, _gl, _shaders, _targets) = (window, window.GL, new ShaderLibrary(window), new RenderTargetPool(window));
        _white.Fill(new Color32(255, 255, 255));
        (_lights, _quads) = (new LightSets(_gl), new QuadRenderer(_gl));
        (_frameBlock, _emptyArray) = (_gl.GenBuffer(), _gl.GenVertexArray());
        // A machine without graphics card pays a tenth of the frame for mixing two sizes of a texture.
        _repeat = CreateSampler(TextureWrapMode.Repeat,
            window.HasSoftwareRenderer ? TextureMinFilter.LinearMipmapNearest : TextureMinFilter.LinearMipmapLinear);
        _clamp = CreateSampler(TextureWrapMode.ClampToEdge, TextureMinFilter.Linear);
        _nearest = CreateSampler(TextureWrapMode.ClampToEdge, TextureMinFilter.Nearest);
        _post = new PostProcessor(window, _shaders, _targets, _clamp, _nearest, _emptyArray);
    }

    public static SceneRenderer Of(GameWindow window) =>
        s_latest is { } known && known._window == window ? known : s_latest = new SceneRenderer(window);

    /// <summary>Draws one picture into a texture.</summary>
    public void Render(
        DrawList list, in View view, RenderSettings settings, in PostEffects effects, RenderQuality quality, RenderTexture target) =>
        Render(list, view, settings, effects, quality,
            new RenderArea(target.GetFramebuffer(_window), 0, 0, target.Width, target.Height));

    internal void Render(
        DrawList list, in View view, RenderSettings settings, in PostEffects effects, RenderQuality quality, in RenderArea target)
    {
        GraphicsState.Reset(_gl);

        var frame = DescribeFrame(list, view, settings, quality, out var shadowCaster);
        // The cast drops fractions, and the minimum of 1 keeps a tiny target from getting a side
        // of 0. A target of 1280 by 720 with a scale of 0.75 is drawn at 960 by 540.
        var width = Math.Max((int)(target.Width * quality.RenderScale), 1);
        var height = Math.Max((int)(target.Height * quality.RenderScale), 1);
        // DescribeFrame leaves Screen empty because it does not know the drawn size. For 960 by
        // 540 the first two numbers are 1/960 and 1/540, the size of one drawn pixel rather than
        // one of the target.
        frame.Screen = new Vector4(1f / width, 1f / height, settings.Exposure, 0);
        // Binding 0 is the place of "Frame" in ShaderProgram.BLOCKS. The upload comes before the
        // first draw, as DrawShadows hands its program nothing but the model matrix.
        Upload(_frameBlock, 0, MemoryMarshal.AsBytes(new ReadOnlySpan<FrameBlock>(in frame)));
        if (shadowCaster >= 0 && view.CullingMask != 0) DrawShadows(list, view, frame.ShadowProjection, quality.ShadowSize);

        var drawn = _targets.Lend(width, height, quality.Samples, hasDepth: true);
        // The shadow pass leaves its own framebuffer and square viewport behind, so the target has
        // to be aimed at after it.
        Aim(drawn);
        // Black is only a filler: without a background the colour buffer is not cleared, and the
        // clear colour goes unused.
        var background = view.Background ?? Color.BLACK;
        _gl.ClearColor(background.R, background.G, background.B, background.A);

        // The sky covers whatever nothing else does.
        _gl.Clear(ClearBufferMask.DepthBufferBit | (view.Background is null ? 0 : ClearBufferMask.ColorBufferBit));

        _lights.Upload(list.Lights, shadowCaster);
        _order.Sort(list, view, frame.ViewProjection);
        // The solid entries are split so that film work gets a turn halfway through: of five, two
        // are drawn before Continue and three after it.
        var half = _order.Solid.Length / 2;
        DrawEntries(list, settings, _order.Solid[..half]);
        _window.FilmPictures.Continue();
        // Aiming again makes the second half independent of the framebuffer and viewport that
        // Continue leaves. DrawEntries likewise starts with no current program, so it prepares its
        // first material anew.
        Aim(drawn);
        DrawEntries(list, settings, _order.Solid[half..]);
        // A backdrop wins over the sky, and a plain background needs neither because the clear has
        // laid it down. This has to happen before the transparent entries: they blend with what is
        // already there and write no depth that could protect them from being painted over.
        if (view.Backdrop is { } backdrop) DrawBackdrop(backdrop);
        else if (view.Background is null) DrawSky(settings, frame.ViewProjection);
        DrawTransparent(list, settings);

        // The drawn target stays lent while Finish runs, so the pool cannot give it out a second
        // time for one of the steps in between. TakeBack marks all targets as free and must
        // therefore follow their last use.
        _post.Finish(drawn, view, effects, target);
        _targets.TakeBack();
        End();
    }

    /// <summary>Adds meshes to a finished picture, the see-through ones only, without regard to depth.</summary>
    internal void DrawOver(DrawList list, in View view, RenderSettings settings, in RenderArea target)
    {
        BeginOverlay(target);
        // The -1 says that no lamp casts a shadow. No frame block is uploaded here, so _frameBlock
        // still holds what the latest Render wrote.
        _lights.Upload(list.Lights, -1);
        _order.Sort(list, view, view.Matrix * view.Projection);
        DrawTransparent(list, settings);
        End();
    }

    internal void DrawOverlay(Material material, RenderSettings settings, in RenderArea target)
    {
        BeginOverlay(target);
        _gl.Enable(EnableCap.Blend);
        Prepare(material, settings);
        _gl.BindVertexArray(_emptyArray);
        // Four vertices in a strip make two triangles, which is one rectangle.
        _gl.DrawArrays(PrimitiveType.TriangleStrip, 0, 4);
        End();
    }

    /// <summary>Lays a finished picture out as films store it.</summary>
    internal void DrawForFilm(GpuTexture picture, GpuTexture film)
    {
        GraphicsState.Reset(_gl);
        _post.ConvertForFilm(picture.Handle, film);
        End();
    }

    /// <summary>
    /// A viewport is not part of a framebuffer and would keep the size of the previous pass, so the
    /// two are set together.
    /// </summary>
    private void Aim(RenderTarget target)
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.Framebuffer);
        _gl.Viewport(0, 0, (uint)target.Width, (uint)target.Height);
    }

    private void BeginOverlay(in RenderArea target)
    {
        GraphicsState.Reset(_gl);
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.Framebuffer);
        _gl.Viewport(target.X, target.Y, (uint)target.Width, (uint)target.Height);
        // With the depth test off OpenGL writes no depth either, even where DrawTransparent turns
        // the depth mask on again.
        _gl.Disable(EnableCap.DepthTest);
    }

    /// <summary>
    /// Skia works in the same OpenGL context and remembers the state it believes to be set. Each
    /// drawing path ends here, so that Skia does not go on from a state that has changed meanwhile.
    /// </summary>
    private void End()
    {
        GraphicsState.Reset(_gl);
        GraphicsState.HandToSkia(_gl, _window.GRContext);
    }

    private uint CreateSampler(TextureWrapMode wrap, TextureMinFilter filter)
    {
        var sampler = _gl.GenSampler();
        _gl.SamplerParameter(sampler, SamplerParameterI.WrapS, (int)wrap);
        _gl.SamplerParameter(sampler, SamplerParameterI.WrapT, (int)wrap);
        _gl.SamplerParameter(sampler, SamplerParameterI.MinFilter, (int)filter);
        // Magnifying knows no mipmaps and accepts only Nearest or Linear. Nearest is passed on,
        // and any other filter, such as LinearMipmapLinear, becomes Linear.
        _gl.SamplerParameter(
            sampler, SamplerParameterI.MagFilter, (int)(filter == TextureMinFilter.Nearest ? filter : TextureMinFilter.Linear));
        return sampler;
    }

    private void Upload(uint buffer, uint binding, ReadOnlySpan<byte> data)
    {
        _gl.BindBuffer(BufferTargetARB.UniformBuffer, buffer);
        // BufferData gives the buffer new storage, so draws that are still waiting keep the values
        // they were issued with.
        _gl.BufferData(BufferTargetARB.UniformBuffer, data, BufferUsageARB.StreamDraw);
        _gl.BindBufferBase(BufferTargetARB.UniformBuffer, binding, buffer);
    }

    private static FrameBlock DescribeFrame(
        DrawList list, in View view, RenderSettings settings, RenderQuality quality, out int shadowCaster)
    {
        // Fourth components carry single numbers: the time beside the camera position, shadow
        // strength beside the sky light, fog density beside the fog colour. The remainder is taken
        // in double precision before it is narrowed, so 3725 seconds reach the shaders as 125.
        var frame = new FrameBlock
        {
            ViewProjection = view.Matrix * view.Projection,
            ShadowProjection = Matrix4x4.Identity,
            CameraPosition = new Vector4(view.Position, (float)(Time.Now % SHADER_HOUR)),
            CameraForward = new Vector4(view.Forward, 0),
            SkyLight = settings.SkyLight.ToLinear() with { W = settings.ShadowStrength },
            GroundLight = settings.GroundLight.ToLinear(),
            FogColor = settings.FogColor.ToLinear() with { W = settings.FogDensity }
        };
        shadowCaster = -1;
        // The first directional lamp that casts a shadow wins, and later ones get no shadow map.
        // Its index is returned because LightSets.Upload needs it too; -1 stands for none, and the
        // shadow projection then stays the identity.
        for (var i = 0; i < list.Lights.Length && shadowCaster < 0; i++)
        {
            if (list.Lights[i] is { Kind: LightKind.Directional, CastsShadow: true }) shadowCaster = i;
        }

        if (shadowCaster < 0) return frame;

        frame.ShadowProjection = ShadowMap.Cover(view, FindCasters(list, view, settings.ShadowDistance),
            list.Lights[shadowCaster].Direction, settings.ShadowDistance, quality.ShadowSize);
        return frame;
    }

    /// <summary>The box around all near things that cast a shadow. What the camera does not show casts none.</summary>
    private static Bounds FindCasters(DrawList list, in View view, float distance)
    {
        var casters = Bounds.EMPTY;
        foreach (ref readonly var item in list.Items)
        {
            if (!view.Shows(item.Layer) || !CastsShadow(item)) continue;
            // Half the diagonal serves as the radius of a sphere around the box. With a distance
            // of 9 and a box of 2 by 2 by 1, whose diagonal is 3, the centre must be nearer than
            // 10.5. Large things thus count as soon as a part of them may be in reach.
            if (Vector3.Distance(item.Bounds.Center, view.Position) < distance + item.Bounds.Size.Length() / 2)
                casters = casters.Including(item.Bounds);
        }

        return casters;
    }

    /// <summary>
    /// One opaque, casting material is enough for the item to count; DrawShadows then checks each
    /// part again. An item without materials casts nothing.
    /// </summary>
    private static bool CastsShadow(in DrawItem item)
    {
        if (!item.CastsShadow) return false;

        foreach (var material in item.Materials)
        {
            if (CastsShadow(material)) return true;
        }

        return false;
    }

    private static bool CastsShadow(Material material) => material is { CastsShadow: true, Blending: Blending.Opaque };

    private void DrawShadows(DrawList list, in View view, in Matrix4x4 projection, int size)
    {
        // A missing map has no size and so differs from any number, which makes this cover the
        // first use as well as a changed quality.
        if (_shadowMap?.Size != size)
        {
            _shadowMap?.Dispose();
            _shadowMap = new ShadowMap(_window, size);
        }

        var seen = ShadowArea.SeenBy(view, projection, size);
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, _shadowMap.Framebuffer);
        _gl.Viewport(0, 0, (uint)size, (uint)size);
        _gl.Enable(EnableCap.ScissorTest);
        // Clearing obeys the scissor too, so only the rectangle that SeenBy found is cleared,
        // drawn and softened. Whatever lies outside it in the map is not renewed for this picture.
        _gl.Scissor(seen.X, seen.Y, (uint)seen.Width, (uint)seen.Height);
        _gl.Clear(ClearBufferMask.DepthBufferBit);

        // The projection is narrowed to the same rectangle, so items that would fall wholly
        // outside the scissor are skipped before any call is made for them.
        var frustum = new Frustum(seen.Narrow(projection, size));
        var items = list.Items;
        for (var i = 0; i < items.Length; i++)
        {
            ref readonly var item = ref items[i];
            if (!view.Shows(item.Layer) || !CastsShadow(item) || !frustum.Touches(item.Bounds)) continue;

            var program = _shaders.Get("shadow");
            program.Use();
            BindShape(item, program);
            var mesh = item.Mesh.GetGpu(_window);
            for (var part = 0; part < item.Materials.Length; part++)
            {
                if (!CastsShadow(item.Materials[part])) continue;

                Cull(item.Materials[part]);
                mesh.Draw(part);
            }
        }

        _shadowMap.Soften(seen, _shaders, _nearest, _emptyArray);
        // A scissor left on would clip the clear and the draws of the colour pass. Culling is
        // switched on again because the last material may have been two-sided.
        _gl.Disable(EnableCap.ScissorTest);
        _gl.Enable(EnableCap.CullFace);
    }

    private void Cull(Material material)
    {
        if (material.IsTwoSided) _gl.Disable(EnableCap.CullFace);
        else _gl.Enable(EnableCap.CullFace);
    }

    private void BindShape(in DrawItem item, ShaderProgram program)
    {
        program.Set("Model", item.Matrix);
        // A mirroring matrix reverses the winding of each triangle. A scale of (-1, 1, 1) has the
        // determinant -1, so counterclockwise becomes the front; otherwise clockwise is.
        _gl.FrontFace(item.Matrix.GetDeterminant() < 0 ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        // A posed item brings a vertex array of its own; the others use that of their mesh.
        _gl.BindVertexArray(item.Pose?.GetVertexArray(_window) ?? item.Mesh.GetGpu(_window).VertexArray);
    }

    private void DrawTransparent(DrawList list, RenderSettings settings)
    {
        _gl.Enable(EnableCap.Blend);
        // Transparent entries are still tested against the solid depth but leave none themselves,
        // so they cannot cut holes into one another.
        _gl.DepthMask(false);
        DrawEntries(list, settings, _order.Transparent);
        _gl.Disable(EnableCap.Blend);
        // The mask also governs clearing: while it is off, a depth clear has no effect.
        _gl.DepthMask(true);
    }

    /// <summary>
    /// Neighbouring entries with the same material and lighting share one Prepare, so the fewer
    /// changes the sorted order brings, the less state is set. Empty input draws nothing.
    /// </summary>
    private void DrawEntries(DrawList list, RenderSettings settings, ReadOnlySpan<DrawOrder.Entry> entries)
    {
        Material? current = null;
        var currentLighting = "";
        ShaderProgram? program = null;
        foreach (var entry in entries)
        {
            var material = entry.MaterialIn(list);
            var lighting = material.Shader == Material.LIT ? _lights.KeywordsOf(entry.LayerIn(list)) : "";
            if (material != current || lighting != currentLighting || program is null) program = Prepare(material, settings, lighting);
            (current, currentLighting) = (material, lighting);

            // The next entry may skip Prepare, so neither way of drawing may leave another
            // program, other textures or another culling state behind.
            if (entry.Quads is { } quads) _quads.Draw(quads);
            else DrawPart(list.Items[entry.Item], entry.Part, program);
        }
    }

    /// <summary>
    /// Makes a material current and returns its program. Use has to come first, because uniforms
    /// are written to the program in use.
    /// </summary>
    private ShaderProgram Prepare(Material material, RenderSettings settings, string lighting = "")
    {
        var program = _shaders.Get(material.Shader, material.KeywordText, lighting);
        program.Use();
        program.Apply(material, settings.Globals, _white, _repeat);
        // Before the first shadow pass there is no map and 0 is bound. Shaders without a uniform
        // of this name ignore the call.
        program.SetTexture("ShadowMap", _shadowMap?.Texture ?? 0, _clamp);
        if (lighting.Length > 0) program.SetTexture("Cookies", _lights.Cookies.GetHandle(_window), _clamp);

        Cull(material);
        var source = material.Shader == "particle" ? BlendingFactor.One : BlendingFactor.SrcAlpha;
        var rest = material.Blending == Blending.Additive ? BlendingFactor.One : BlendingFactor.OneMinusSrcAlpha;
        // Take 0.8 at alpha 0.25 over 0.4: ordinary blending gives 0.2 + 0.3 = 0.5, additive 0.2 +
        // 0.4 = 0.6. The particle shader's colour is not weighted by its alpha, so it would add
        // the full 0.8. Alpha has factors of its own and gathers coverage: 0.25 over 0.5 gives
        // 0.625.
        _gl.BlendFuncSeparate(source, rest, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        return program;
    }

    private void DrawPart(in DrawItem item, int part, ShaderProgram program)
    {
        BindShape(item, program);
        _lights.Bind(item.Layer);
        var mesh = item.Mesh.GetGpu(_window);
        if (item.Materials[part] is { IsTwoSided: true, Blending: Blending.Opaque } && item.Pose is not null)
            DrawInsideLast(mesh, part);
        else mesh.Draw(part, item.Instances);
    }

    /// <summary>The inside of clothes shows only at their hems: behind the finished outside the rest of it costs next to nothing.</summary>
    private void DrawInsideLast(GpuMesh mesh, int part)
    {
        // Cull has switched culling off for this two-sided material. With it on, the first draw
        // yields the outside only and the second, culling the front, the inside. At the end it is
        // off again, as the next entry of the same material expects.
        _gl.Enable(EnableCap.CullFace);
        mesh.Draw(part);
        _gl.CullFace(TriangleFace.Front);
        mesh.Draw(part);
        // Cull only switches culling on and off and does not choose a side, so the back must be
        // selected again here.
        _gl.CullFace(TriangleFace.Back);
        _gl.Disable(EnableCap.CullFace);
    }

    private void DrawSky(RenderSettings settings, in Matrix4x4 viewProjection)
    {
        Matrix4x4.Invert(viewProjection, out var back);
        var program = Prepare(settings.Sky, settings);
        // The inverse leads from positions on the screen back into the world. Prepare must have
        // run before, since Set writes to the program in use.
        program.Set("Unproject", back);
        _gl.Disable(EnableCap.CullFace);
        _gl.BindVertexArray(_emptyArray);
        _gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    /// <summary>
    /// Has no material, so it does without Prepare and sets its program, texture and culling
    /// itself.
    /// </summary>
    private void DrawBackdrop(Texture backdrop)
    {
        var program = _shaders.Get("backdrop");
        program.Use();
        program.SetTexture("Picture", backdrop.GetHandle(_window), _clamp);
        _gl.Disable(EnableCap.CullFace);
        _gl.BindVertexArray(_emptyArray);
        _gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    /// <summary>
    /// Copied to the device byte for byte, so the order must match the "Frame" block of the
    /// shaders. Two matrices of 64 bytes and six vectors of 16 make 224 bytes without gaps; a lone
    /// float or Vector3 would bring alignment into play.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct FrameBlock
    {
        public Matrix4x4 ViewProjection, ShadowProjection;
        public Vector4 CameraPosition, CameraForward, SkyLight, GroundLight, FogColor, Screen;
    }
}

/// <summary>The part of a frame buffer that is drawn into, from its lower left corner.</summary>
internal readonly record struct RenderArea(uint Framebuffer, int X, int Y, int Width, int Height);
