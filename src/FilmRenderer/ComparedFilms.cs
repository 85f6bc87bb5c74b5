using Newtonsoft.Json.Linq;

namespace FilmRenderer;

/// <summary>
/// Films that somebody has compared with their level after its sources had changed, and that still show it: a lamp was out of sight,
/// or a skirt falls differently only on a seat. Each stands there with the hash of the sources that it was compared with.
/// </summary>
internal sealed class ComparedFilms(string content)
{
    private readonly string _file = Path.Combine(content, "world/levels/compared-films.json");

    private JObject Hashes => field ??= JObject.Parse(File.ReadAllText(_file));

    public bool Contains(string film, string hash) => (string?)Hashes[film] == hash;

    public void Add(Dictionary<string, string> hashes)
    {
        foreach (var (film, hash) in hashes) Hashes[film] = hash;
        File.WriteAllText(_file, Hashes + "\n");
    }
}
