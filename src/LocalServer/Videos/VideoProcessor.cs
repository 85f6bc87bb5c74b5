/*
 * Turns an upload into the film and clip of a video in two steps that share the fields of one
 * instance. PrepareAsync finds the upload, closes its read transaction before the slow conversion
 * and leaves the blob names in the fields. Finish then records them as files, saves the video and
 * announces it, so it needs PrepareAsync to have run on the same instance.
 */
using LocalServer.Files;
using LocalServer.Media;
using LocalServer.Storage;
using LocalServer.Work;
using LocalServer.World;
using Ravura.Models.Common;

namespace LocalServer.Videos;

public record VideoToProcess(long Id);

/// <summary>Converts a new video, makes its clip, and then shows it to those whom it concerns.</summary>
public class VideoProcessor(VideoStore videos, VideoAnnouncer announcer, RecordFiles files, Blobs blobs, Converter converter,
    Session session) : IWork<VideoToProcess>
{
    private string _video = "";
    private string _clip = "";

    public async Task PrepareAsync(VideoToProcess task, CancellationToken token)
    {
        await session.BeginAsync(writes: false);
        var upload = session.Value<string>(
            $"select coalesce(u.source, u.blob) from videos v join uploads u on u.id = v.upload where v.id = {task.Id}");
        session.Commit();
        if (upload is null) return;

        // What can't be converted is shown as it is.
        _video = await converter.MakeVideoAsync(blobs.PathOf(upload), token) is { } video
            ? await blobs.TakeAsync(video, token)
            : await blobs.RemoveMetadataAsync(upload, token);
        // Without a clip of its own the video's blob serves as both, so _clip is set whenever
        // _video is.
        _clip = await converter.MakeClipAsync(blobs.PathOf(_video), token) is { } clip ? await blobs.TakeAsync(clip, token) : _video;
    }

    public void Finish(VideoToProcess task)
    {
        // Still empty when no upload was found.
        if (_video == "" || !videos.IsKept(task.Id)) return;

        var video = videos.Get(task.Id);
        video.VideoFile = files.Add(AssetKind.VIDEO, video.Id, _video, FileExtension.Mp4);
        video.ClipFile = files.Add(AssetKind.VIDEO, video.Id, _clip, FileExtension.Mp4);
        videos.Save(video);
        announcer.Show(video);
    }
}
