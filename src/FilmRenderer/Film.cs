using System.Text;

namespace FilmRenderer;

/// <summary>A film of the sample world: the level that it shows, and where it belongs.</summary>
internal sealed record Film(string Name, long Level, string Folder, FilmKind Kind)
{
    private const long INTRO_LEVEL = 300;

    public string MainFile => Path.Combine(Folder, Kind == FilmKind.Intro ? "intro.mp4" : "MainFile.mp4");

    public string ClipFile => Path.Combine(Folder, "MainFile_clip.mp4");

    /// <summary>Those of videos by their number, then the previews of templates that have no video, and the intro.</summary>
    public static IEnumerable<Film> All(string content) =>
    [
        .. FilmSources.Read(content, "people/videos").Select(video => new Film(
            $"{video["Id"]}", (long)video["LevelId"]!, Path.Combine(content, $"files/Video/{video["Id"]}"), FilmKind.Video)),
        .. FilmSources.Read(content, "levels/templates").Where(template => template["FilmId"] is null).Select(template => new Film(
            $"template-{template["Id"]}", (long)template["LevelId"]!,
            Path.Combine(content, $"files/Template/{template["Id"]}"), FilmKind.Preview)),
        new Film("intro", INTRO_LEVEL, Path.Combine(content, "app/streaming/Video"), FilmKind.Intro),
    ];

    /// <summary>The file keeps the hash of what it was made from.</summary>
    public bool IsMadeFrom(string hash) =>
        File.Exists(MainFile) && File.ReadAllBytes(MainFile).AsSpan().IndexOf(Encoding.ASCII.GetBytes(hash)) >= 0;
}

internal enum FilmKind
{
    /// <summary>With sound, and a short silent clip for lists.</summary>
    Video,

    /// <summary>Only the clip.</summary>
    Preview,

    /// <summary>Silent, behind the first page.</summary>
    Intro,
}
