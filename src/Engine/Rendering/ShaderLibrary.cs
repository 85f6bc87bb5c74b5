using System.Reflection;
using System.Text;
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine.Rendering;

/// <summary>Compiles the shaders of this folder when they are first needed, each with the keywords of its user.</summary>
internal sealed class ShaderLibrary(GameWindow window)
{
    private const string INCLUDE = "#include \"";

    private readonly Dictionary<(string Shader, string Keywords, string MoreKeywords), ShaderProgram> _programs = [];

    /// <summary>Keywords come in two texts, so that nobody has to join them in every frame.</summary>
    public ShaderProgram Get(string shader, string keywords = "", string moreKeywords = "")
    {
        if (_programs.TryGetValue((shader, keywords, moreKeywords), out var known)) return known;

        var all = $"{keywords} {moreKeywords}";
        var program = new ShaderProgram(window, shader, Source(shader, "VERTEX", all), Source(shader, "FRAGMENT", all));
        return _programs[(shader, keywords, moreKeywords)] = program;
    }

    private static string Source(string shader, string stage, string keywords)
    {
        var text = new StringBuilder();
        Append(text, $"{shader}.glsl");

        // GLSL wants its version first, so the keywords follow it.
        var firstLine = text.ToString().IndexOf('\n') + 1;
        var defines = $"{stage} {keywords}".Split(' ', StringSplitOptions.RemoveEmptyEntries);
        text.Insert(firstLine, string.Concat(defines.Select(define => $"#define {define}\n")));
        return text.ToString();
    }

    private static void Append(StringBuilder text, string file)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"Shaders/{file}") ??
                           throw new FileNotFoundException($"There is no shader '{file}'.");
        using var reader = new StreamReader(stream);
        while (reader.ReadLine() is { } line)
        {
            if (line.StartsWith(INCLUDE, StringComparison.Ordinal)) Append(text, line[INCLUDE.Length..^1]);
            else text.Append(line).Append('\n');
        }
    }
}
