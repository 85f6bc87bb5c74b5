/*
 * Checks when a film has to be made again. Each case writes a small content folder with one level,
 * stores the hash of its sources in the film's file, overwrites one source and asks the film
 * whether it still matches. The folder is temporary and belongs to the one case, so cases don't
 * see each other's files.
 */
using FilmRenderer;

namespace Kavomi.Tests.Publishing;

public sealed class FilmSourcesTests : IDisposable
{
    private readonly string _content = Directory.CreateTempSubdirectory("film-sources-").FullName;

    public void Dispose() => Directory.Delete(_content, recursive: true);

    [Theory]
    [InlineData("files/Song/7/MainFile.ogg", true)]
    [InlineData("files/UserSound/9/MainFile.mp3", true)]
    [InlineData("files/CameraAnimation/20/MainFile.txt", true)]
    [InlineData("files/UmaBundle/1/MainFile.bundle", true)]
    [InlineData("files/UmaBundle/5101/MainFile.bundle", true)]
    [InlineData("files/UmaBundle/5102/MainFile.bundle", false)]
    [InlineData("files/Song/8/MainFile.ogg", false)]
    public void A_film_is_made_again_when_something_in_it_has_changed(string file, bool isInFilm)
    {
        // Level 101 uses song 7, animation 20, user sound 9 and a person who wears 5101. Song 8
        // and bundle 5102 appear nowhere in it. Bundle 1 isn't named among the clothes either, and
        // yet it has to count.
        Write("world/levels/levels.json", "[]");
        Write("world/levels/video-levels.json", """
            [{"Id": 101, "Event": [{"Id": 1, "CharacterController": [{"CharacterId": 1004}],
              "MusicController": {"SongId": 7}, "CameraController": {"CameraAnimation": {"Id": 20}}}, {"MusicController": {"UserSound": {"Id": 9}}}]}]
            """);
        Write("world/people/looks.json", """[{"CharacterId": 1004, "Wears": ["5101 Hair=#FFFFFF"]}]""");
        Write("world/wardrobe/outfits.json", "[]");
        foreach (var path in new[] { "Song/7/MainFile.ogg", "Song/8/MainFile.ogg", "UserSound/9/MainFile.mp3", "CameraAnimation/20/MainFile.txt" }) Write($"files/{path}", "");
        foreach (var id in new[] { 1, 5101, 5102 }) Write($"files/UmaBundle/{id}/MainFile.bundle", "");
        var film = new Film("1", 101, Path.Combine(_content, "files/Video/1"), FilmKind.Video);
        // The hash of the unchanged sources stands amid other text, so the film has to find it
        // inside its file. This must come before the change below.
        Write("files/Video/1/MainFile.mp4", $"…{new FilmSources(_content).HashOf(101)}…");

        Write(file, "other");

        // A new FilmSources reads the folder afresh, so the hash takes in the file that was just
        // overwritten.
        Assert.Equal(!isInFilm, film.IsMadeFrom(new FilmSources(_content).HashOf(101)));
    }

    private void Write(string path, string text)
    {
        var file = Path.Combine(_content, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }
}
