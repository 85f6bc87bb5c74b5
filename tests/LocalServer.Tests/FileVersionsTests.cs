/*
 * Checks that FileVersions tells a changed file from an unchanged one across server starts, and
 * that older versions still lead to the newest. Start plays one run: a new FileVersions over the
 * same settings, then Of, then Keep, so knowledge passes between runs only if Keep stored it.
 */
using LocalServer.World;

namespace LocalServer.Tests;

public class FileVersionsTests
{
    private const string NAME = "Song/1/MainFile.mp3";

    [Fact]
    public void A_file_gets_a_new_version_when_it_has_changed_since_an_earlier_start()
    {
        var folder = Directory.CreateTempSubdirectory();
        var settings = new ServerSettings { DataFolder = folder.FullName };
        var path = Path.Combine(folder.FullName, "MainFile.mp3");
        File.WriteAllText(path, "first");
        var first = Start(settings, path);

        Assert.Equal(first, Start(settings, path));
        // The texts differ in length too (5 and 6 characters), so the change does not hang on the
        // file time alone.
        File.WriteAllText(path, "second");
        var second = Start(settings, path);

        Assert.NotEqual(first, second);
        Assert.Equal(second, Start(settings, path));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_file_is_found_by_all_versions_that_it_had_before_updates()
    {
        var folder = Directory.CreateTempSubdirectory();
        var settings = new ServerSettings { DataFolder = folder.FullName };
        var path = Path.Combine(folder.FullName, "MainFile.mp3");
        // ToArray runs the lazy Select once, in order: write, start, write, start.
        var versions = new[] { "first", "second", "third" }.Select(content =>
        {
            File.WriteAllText(path, content);
            return Start(settings, path);
        }).ToArray();

        var atNextStart = new FileVersions(settings);
        atNextStart.Of(NAME, new System.IO.FileInfo(path));

        // The last version is in the list as well, so it has to be its own successor.
        Assert.All(versions, version => Assert.Equal(versions[^1], atNextStart.FindSuccessor(version)));
        Assert.Null(atNextStart.FindSuccessor("unknown"));
        folder.Delete(recursive: true);
    }

    private static string Start(ServerSettings settings, string path)
    {
        var versions = new FileVersions(settings);
        var version = versions.Of(NAME, new System.IO.FileInfo(path));
        versions.Keep();
        return version;
    }
}
