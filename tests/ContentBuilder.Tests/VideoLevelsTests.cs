using ContentBuilder.Levels;

namespace ContentBuilder.Tests;

public sealed class VideoLevelsTests : IDisposable
{
    private const string TABLE = "world/levels/video-levels.json";

    private readonly string _content = Directory.CreateTempSubdirectory("video-levels-").FullName;

    public void Dispose() => Directory.Delete(_content, recursive: true);

    [Fact]
    public void The_levels_of_the_sample_videos_are_those_that_their_takes_describe()
    {
        foreach (var file in Directory.EnumerateFiles(Sample.PathOf(""), "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(_content, "world", Path.GetRelativePath(Sample.PathOf(""), file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        foreach (var kind in new[] { "CameraAnimation", "FaceAnimation" }) Directory.CreateDirectory(Path.Combine(_content, "files", kind));
        var known = File.ReadAllText(Path.Combine(_content, TABLE));

        new VideoLevels(_content, new LevelFiles(_content)).Write();

        Assert.Equal(known, File.ReadAllText(Path.Combine(_content, TABLE)));
    }
}
