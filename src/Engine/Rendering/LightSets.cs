/*
 * Groups the layers by the lamps that shine on them and packs one block of lamp data for each
 * distinct group into a single uniform buffer. Upload must come first for a picture: it finds each
 * layer's bit mask of lamps, reuses the set of an earlier layer with the same mask or writes a new
 * one, then sends all sets at once. After that, KeywordsOf names the shader variant for a layer
 * and Bind selects its set, both through the table that Upload filled.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine.Rendering;

/// <summary>The lamps of one picture as the lit shader reads them. Layers that see the same ones share a set.</summary>
internal sealed unsafe class LightSets
{
    /// <summary>
    /// Room in each of a set's two lists, directional and local. Lamps that come later in the order
    /// given are left out once their list is full.
    /// </summary>
    private const int MAX_LIGHTS = 8;
    private const int FEW_LIGHTS = 3;
    /// <summary>
    /// A set is known by a uint with one bit per lamp, so no more than 32 can be told apart.
    /// </summary>
    private const int CONSIDERED_LIGHTS = 32;
    private const int LAYERS = 32;
    private const uint BINDING = 1;

    private readonly LightCookies _cookies = new();
    private readonly GL _gl;
    private readonly uint _buffer;
    private readonly int _stride;
    private readonly byte[] _data;
    private readonly int[] _setOfLayer = new int[LAYERS];
    private readonly string[] _keywordsOfSet = new string[LAYERS];

    /// <summary>Kept, so that no frame joins the words of a variant anew.</summary>
    private readonly Dictionary<(string Main, string Directional, string Local, string Cookies), string> _joinedKeywords = [];
    private int _boundSet;

    public LightSets(GL gl)
    {
        // Each set has to start at a multiple of the device's alignment, so the stride is rounded
        // up. A block holds 17 lamps of 80 bytes, 1360 in all, which takes 1536 at an alignment of
        // 256.
        var alignment = Math.Max(gl.GetInteger(GetPName.UniformBufferOffsetAlignment), 16);
        (_gl, _buffer, _stride) = (gl, gl.GenBuffer(), (sizeof(LightsBlock) + alignment - 1) / alignment * alignment);
        // Room for the worst case, in which no two layers see the same lamps.
        _data = new byte[_stride * LAYERS];
    }

    /// <param name="shadowCaster">The index of the lamp that casts the shadow, or -1.</param>
    public void Upload(ReadOnlySpan<LightSource> lights, int shadowCaster)
    {
        lights = lights[..Math.Min(lights.Length, CONSIDERED_LIGHTS)];
        Span<uint> masks = stackalloc uint[LAYERS];
        var sets = 0;
        for (var layer = 0; layer < LAYERS; layer++)
        {
            var mask = FindLights(lights, layer);
            // Masks 5, 5 and 1 for the first three layers give them sets 0, 0 and 1. Mask 0 gets a
            // set too, so a layer without lamps can still be bound.
            _setOfLayer[layer] = masks[..sets].IndexOf(mask);
            if (_setOfLayer[layer] >= 0) continue;

            (_setOfLayer[layer], masks[sets]) = (sets, mask);
            Write(sets++, lights, mask, shadowCaster);
        }

        // The sets are numbered anew, so the next Bind must not take an old number for the current
        // one.
        _boundSet = -1;
        _gl.BindBuffer(BufferTargetARB.UniformBuffer, _buffer);
        _gl.BufferData<byte>(BufferTargetARB.UniformBuffer, _data.AsSpan(0, sets * _stride), BufferUsageARB.StreamDraw);
    }

    /// <summary>The patterns of all lamps side by side.</summary>
    public Texture Cookies => _cookies.Strip;

    /// <summary>The variant of the lit shader for the layer's lamps.</summary>
    public string KeywordsOf(int layer) => _keywordsOfSet[_setOfLayer[layer]];

    public void Bind(int layer)
    {
        // Draws in a row whose layers share a set need one bind, provided nothing else changes
        // this binding point in between.
        if (_boundSet == _setOfLayer[layer]) return;

        _boundSet = _setOfLayer[layer];
        _gl.BindBufferRange(BufferTargetARB.UniformBuffer, BINDING, _buffer, _boundSet * _stride, (nuint)sizeof(LightsBlock));
    }

    private static uint FindLights(ReadOnlySpan<LightSource> lights, int layer)
    {
        // Bit i stands for lamp i: if lamps 0 and 2 shine on the layer, the mask is 5.
        var mask = 0u;
        for (var i = 0; i < lights.Length; i++)
        {
            if ((lights[i].CullingMask & (1 << layer)) != 0) mask |= 1u << i;
        }

        return mask;
    }

    private void Write(int set, ReadOnlySpan<LightSource> lights, uint mask, int shadowCaster)
    {
        // Starts as zeros, and slots without a lamp stay so.
        var block = new LightsBlock();
        var (directional, local, hasCookies) = (0, 0, false);
        for (var i = 0; i < lights.Length; i++)
        {
            if ((mask & (1u << i)) == 0) continue;

            var isDirectional = lights[i].Kind == LightKind.Directional;
            // The lamp with the shadow has its own place whatever its kind, and does not count
            // towards either list.
            if (i == shadowCaster) block.Main = new LightBlock(lights[i]);
            else if (isDirectional && directional < MAX_LIGHTS) block.Directional[directional++] = new LightBlock(lights[i]);
            else if (!isDirectional && local < MAX_LIGHTS)
            {
                // Find copies a new pattern into the strip and returns its slot, or the white slot
                // 0 for a lamp without one.
                block.Local[local++] = new LightBlock(lights[i], _cookies.Find(lights[i].Cookie));
                hasCookies |= lights[i].Cookie is not null;
            }
        }

        MemoryMarshal.Write(_data.AsSpan(set * _stride), block);
        var hasMain = shadowCaster >= 0 && (mask & (1u << shadowCaster)) != 0;
        _keywordsOfSet[set] = ChooseKeywords(hasMain, directional, local, hasCookies);
    }

    /// <summary>
    /// Chooses the smallest variant of the shader that has room for so many lamps. What the lamp with the shadow does not shine on
    /// counts as far.
    /// </summary>
    private string ChooseKeywords(bool hasMain, int directional, int local, bool hasCookies)
    {
        // At most 2 * 2 * 3 * 2 = 24 combinations, so the dictionary stays small. Without a main
        // lamp or patterns, 4 directional and 2 local lamps give "FAR MANY_DIRECTIONAL FEW_LOCAL".
        var keywords = (
            Main: hasMain ? "" : "FAR",
            Directional: directional > FEW_LIGHTS ? "MANY_DIRECTIONAL" : "",
            Local: local switch { 0 => "", <= FEW_LIGHTS => "FEW_LOCAL", _ => "MANY_LOCAL" },
            Cookies: hasCookies ? "COOKIES" : "");
        if (_joinedKeywords.TryGetValue(keywords, out var known)) return known;

        return _joinedKeywords[keywords] = $"{keywords.Main} {keywords.Directional} {keywords.Local} {keywords.Cookies}".Trim();
    }

    /// <summary>
    /// Holds nothing but vectors of four floats, so no padding arises between them. The shader must
    /// declare them in the same order.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct LightBlock(in LightSource source, int cookie = 0)
    {
        /// <summary>
        /// The last number tells the two meanings apart: 0 for a direction towards the lamp, 1 for
        /// a position.
        /// </summary>
        private readonly Vector4 _place = source.Kind == LightKind.Directional
            ? new Vector4(-Vector3.Normalize(source.Direction), 0)
            : new Vector4(source.Position, 1);

        /// <summary>
        /// The last number is the inverse square of the range, 0.01 for 10 metres. A range of zero
        /// or less gives 0 instead of a division by zero.
        /// </summary>
        private readonly Vector4 _color = new(source.Light, source.Range > 0 ? 1 / (source.Range * source.Range) : 0);

        // A point light is a spot light that is open all round.
        private readonly Vector4 _direction = source.Kind == LightKind.Spot
            ? new Vector4(Vector3.Normalize(source.Direction), MathF.Cos(float.DegreesToRadians(source.SpotAngle) / 2))
            : new Vector4(0, 1, 0, -2);

        private readonly Vector4 _details = new(source.Kind == LightKind.Spot ? 8 : 1, cookie, 0, 0);
        /// <summary>
        /// Stretched so that an offset's dot product with it, divided by the depth along the beam,
        /// reaches 1 at the cone's edge. An opening of 90 degrees keeps the length of Right, 45
        /// degrees multiplies it by about 2.41.
        /// </summary>
        private readonly Vector4 _across = source.Kind == LightKind.Spot
            ? new Vector4(source.Right / MathF.Tan(float.DegreesToRadians(source.SpotAngle) / 2), 0)
            : Vector4.Zero;
    }

    /// <summary>
    /// Repeats its single field in place, so the lamps lie within the block itself and can be
    /// copied as plain bytes.
    /// </summary>
    [InlineArray(MAX_LIGHTS)]
    private struct LightBlocks
    {
        private LightBlock _first;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct LightsBlock
    {
        public LightBlock Main;
        public LightBlocks Directional, Local;
    }
}
