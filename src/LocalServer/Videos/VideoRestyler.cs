/*
 * Runs the stored file of a video through a style's filter and puts the result in its place.
 * PrepareAsync looks up the path, ends its read transaction before converting and leaves the new
 * blob names in the fields. Finish, called later on the same instance, records them as files and
 * saves the video.
 */
using LocalServer.Files;
using LocalServer.Media;
using LocalServer.Storage;
using LocalServer.Work;
using LocalServer.World;
using Ravura.Models.Common;

namespace LocalServer.Videos;

public record VideoToRestyle(long Id, long StyleId);

/// <summary>Gives a video another look, and then shows it in place of the first.</summary>
public class VideoRestyler(VideoStore videos, RecordFiles files, Blobs blobs, Converter converter, WorldTables tables,
    Session session) : IWork<VideoToRestyle>
{
    private string? _video;
    private string? _clip;

    public async Task PrepareAsync(VideoToRestyle task, CancellationToken token)
    {
        await session.BeginAsync(writes: false);
        // A video without a VideoFile, such as one that plays a sample film, gives null here and
        // keeps its look.
        var source = videos.Get(task.Id).VideoFile is { } version ? files.Find(version)?.Path : null;
        session.Commit();
        if (source is null || await converter.RestyleAsync(source, tables.Get<Style>("people/transformation-styles", task.StyleId).Filter,
            token) is not { } restyled) return;

        _video = await blobs.TakeAsync(restyled, token);
        _clip = await converter.MakeClipAsync(blobs.PathOf(_video), token) is { } clip ? await blobs.TakeAsync(clip, token) : _video;
    }

    public void Finish(VideoToRestyle task)
    {
        // Null when there was no source or the restyling gave nothing.
        if (_video is null || !videos.IsKept(task.Id)) return;

        var video = videos.Get(task.Id);
        video.VideoFile = files.Add(AssetKind.VIDEO, video.Id, _video, FileExtension.Mp4);
        video.ClipFile = files.Add(AssetKind.VIDEO, video.Id, _clip!, FileExtension.Mp4);
        videos.Save(video);
    }

    private sealed class Style : IEntity
    {
        public long Id { get; set; }
        public string Filter { get; set; } = "";
    }
}
