namespace Engine.Documents;

/// <summary>What is wrong with a document, and where: file, line, object and, if it is about one, the field.</summary>
public sealed class DocumentException(string file, int line, string where, string problem)
    : Exception($"{file}({line}): {where}: {problem}")
{
    public string File { get; } = file;

    public int Line { get; } = line;

    public string Where { get; } = where;

    public string Problem { get; } = problem;
}
