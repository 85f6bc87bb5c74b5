using LocalServer.World;

namespace LocalServer.Tests;

public class FileVersionsTests
{
    [Fact]
    public void A_file_gets_a_new_version_when_it_has_changed_since_an_earlier_start()
    {
        var folder = Directory.CreateTempSubdirectory();
        var settings = new ServerSettings { DataFolder = folder.FullName };
        var path = Path.Combine(folder.FullName, "MainFile.mp3");
        File.WriteAllText(path, "first");
        var first = Start(settings, path);

        Assert.Equal(first, Start(settings, path));
        File.WriteAllText(path, "second");
        var second = Start(settings, path);

        Assert.NotEqual(first, second);
        Assert.Equal(second, Start(settings, path));
        folder.Delete(recursive: true);
    }

    private static string Start(ServerSettings settings, string path)
    {
        var versions = new FileVersions(settings);
        var version = versions.Of("Song/1/MainFile.mp3", new System.IO.FileInfo(path));
        versions.Keep();
        return version;
    }
}
