/*
 * Compiles and links one shader and looks up its active uniforms a single time, so that later
 * calls find them by name in a dictionary. Uniforms whose names begin with a capital letter are
 * set singly by the renderer through Set and SetTexture, while Apply fills all others from a
 * material. Use must come before any of these, because OpenGL writes uniforms to the program in
 * use. ShaderLibrary creates the programs and keeps one for each combination of shader and
 * keywords.
 */
using System.Numerics;
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine.Rendering;

/// <summary>A compiled shader with the places of its values.</summary>
internal sealed unsafe class ShaderProgram : GraphicsObject
{
    /// <summary>
    /// The position in this array is the binding point: 0 for "Frame", where SceneRenderer uploads
    /// its block, and 1 for "Lights". Reordering it would swap the buffers.
    /// </summary>
    private static readonly string[] BLOCKS = ["Frame", "Lights"];

    private readonly Dictionary<string, Uniform> _uniforms = [];
    private readonly Uniform[] _materialValues, _materialTextures;
    private readonly uint _handle;

    public ShaderProgram(GameWindow window, string name, string vertexSource, string fragmentSource) : base(window)
    {
        var gl = window.GL;
        _handle = gl.CreateProgram();
        var vertex = Compile(gl, name, ShaderType.VertexShader, vertexSource);
        var fragment = Compile(gl, name, ShaderType.FragmentShader, fragmentSource);
        gl.AttachShader(_handle, vertex);
        gl.AttachShader(_handle, fragment);
        gl.LinkProgram(_handle);
        if (gl.GetProgram(_handle, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"Shader '{name}' does not link: {gl.GetProgramInfoLog(_handle)}");

        // An attached shader is only marked here and lives on until the program is deleted, so
        // Free need not know of it.
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        for (var block = 0u; block < BLOCKS.Length; block++)
        {
            var index = gl.GetUniformBlockIndex(_handle, BLOCKS[block]);
            // The largest uint is OpenGL's answer for a block that the shader does not have.
            if (index != uint.MaxValue) gl.UniformBlockBinding(_handle, index, block);
        }

        ListUniforms(gl);
        // The renderer's own values begin with a capital letter.
        var ofMaterial = _uniforms.Values.Where(uniform => !char.IsUpper(uniform.Name[0])).ToArray();
        // Textures have a unit of 0 or more, plain values -1. "ShadowMap" is in neither list,
        // whereas "_ReflectionTint" belongs to the material because an underscore is not a capital
        // letter.
        _materialValues = [.. ofMaterial.Where(uniform => uniform.Unit < 0)];
        _materialTextures = [.. ofMaterial.Where(uniform => uniform.Unit >= 0)];
    }

    public void Use() => Window.GL.UseProgram(_handle);

    public void Set(string name, in Matrix4x4 matrix)
    {
        // Compilers drop uniforms that have no effect, so an unknown name is normal and passed
        // over in silence.
        if (!_uniforms.TryGetValue(name, out var uniform)) return;
        // System.Numerics stores rows and multiplies row vectors, GLSL reads columns and
        // multiplies column vectors. The two differences cancel out, so nothing is transposed.
        fixed (Matrix4x4* first = &matrix) Window.GL.UniformMatrix4(uniform.Location, 1, false, (float*)first);
    }

    public void Set(string name, Vector4 value)
    {
        if (_uniforms.TryGetValue(name, out var uniform)) Set(uniform, value);
    }

    public void SetTexture(string name, uint texture, uint sampler)
    {
        if (_uniforms.TryGetValue(name, out var uniform)) Bind(uniform, texture, sampler);
    }

    /// <summary>Hands over a material: its own values, else those set for all materials, else the shader's own.</summary>
    public void Apply(Material material, IReadOnlyDictionary<string, Vector4> globals, Texture missing, uint sampler)
    {
        // Each value is written every time, even a default, because a uniform keeps what the
        // previous material left in it.
        foreach (var uniform in _materialValues)
        {
            if (!material.Values.TryGetValue(uniform.Name, out var value) && !globals.TryGetValue(uniform.Name, out value))
                value = uniform.Default;
            Set(uniform, value);
        }

        foreach (var uniform in _materialTextures)
        {
            Bind(uniform, (material.Textures.GetValueOrDefault(uniform.Name) ?? missing).GetHandle(Window), sampler);
        }
    }

    public override void Free(GL gl) => gl.DeleteProgram(_handle);

    private static uint Compile(GL gl, string name, ShaderType stage, string source)
    {
        var shader = gl.CreateShader(stage);
        gl.ShaderSource(shader, source);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidOperationException($"Shader '{name}' does not compile ({stage}): {gl.GetShaderInfoLog(shader)}");
        return shader;
    }

    private void ListUniforms(GL gl)
    {
        // Uniform1 below writes to the program in use, so this one has to be it. It remains in use
        // afterwards.
        gl.UseProgram(_handle);
        var units = 0;
        var count = gl.GetProgram(_handle, ProgramPropertyARB.ActiveUniforms);
        for (var i = 0u; i < count; i++)
        {
            var name = gl.GetActiveUniform(_handle, i, out _, out var type);
            var location = gl.GetUniformLocation(_handle, name);
            // Members of uniform blocks are listed as active too but have no location; their
            // values come from buffers.
            if (location < 0) continue;

            var isTexture = type is UniformType.Sampler2D or UniformType.Sampler2DShadow;
            // Textures are numbered in the order found, so three of them get the units 0, 1 and 2
            // for the life of the program.
            var unit = isTexture ? units++ : -1;
            var uniform = new Uniform(name, location, unit, type, isTexture ? default : ReadDefault(gl, location, type));
            // A sampler uniform holds the number of a unit, not a texture. That is written once
            // here, and Bind later only changes what the unit contains.
            if (isTexture) gl.Uniform1(location, unit);
            _uniforms[name] = uniform;
        }
    }

    /// <summary>
    /// Runs right after linking, when a uniform still has the initial value from the shader's
    /// source, or zero. A float fills X only, and types other than float and vec4 yield zeros.
    /// </summary>
    private Vector4 ReadDefault(GL gl, int location, UniformType type)
    {
        if (type is not (UniformType.Float or UniformType.FloatVec4)) return default;

        Vector4 value = default;
        gl.GetUniform(_handle, location, (float*)&value);
        return value;
    }

    private void Set(Uniform uniform, Vector4 value)
    {
        if (uniform.Type == UniformType.Float) Window.GL.Uniform1(uniform.Location, value.X);
        else Window.GL.Uniform4(uniform.Location, value);
    }

    private void Bind(Uniform uniform, uint texture, uint sampler)
    {
        // BindTexture acts on the active unit, so that is chosen first; BindSampler takes the unit
        // as an argument.
        Window.GL.ActiveTexture(TextureUnit.Texture0 + uniform.Unit);
        Window.GL.BindTexture(TextureTarget.Texture2D, texture);
        Window.GL.BindSampler((uint)uniform.Unit, sampler);
    }

    private sealed record Uniform(string Name, int Location, int Unit, UniformType Type, Vector4 Default);
}
