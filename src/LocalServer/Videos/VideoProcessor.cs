using LocalServer.Files;
using LocalServer.Media;
using LocalServer.Notices;
using LocalServer.Storage;
using LocalServer.Work;
using Ravura.Models.Common;
using Ravura.NotificationServer;

namespace LocalServer.Videos;

public record VideoToProcess(long Id);

/// <summary>Converts a new video, makes its clip, and then shows it to those whom it concerns.</summary>
public class VideoProcessor(VideoStore videos, VideoLists lists, RecordFiles files, Blobs blobs, Converter converter, NoticeBoard notices, Session session) : IWork<VideoToProcess>
{
    private string _video = "";
    private string _clip = "";

    public async Task PrepareAsync(VideoToProcess task, CancellationToken token)
    {
        await session.BeginAsync(writes: false);
        var upload = session.Value<string>($"select u.blob from videos v join uploads u on u.id = v.upload where v.id = {task.Id}");
        session.Commit();
        if (upload is null) return;

        // What can't be converted is shown as it came.
        _video = await converter.MakeVideoAsync(blobs.PathOf(upload), token) is { } video ? await blobs.TakeAsync(video, token) : upload;
        _clip = await converter.MakeClipAsync(blobs.PathOf(_video), token) is { } clip ? await blobs.TakeAsync(clip, token) : _video;
    }

    public void Finish(VideoToProcess task)
    {
        if (_video == "" || !videos.IsKept(task.Id)) return;

        var video = videos.Get(task.Id);
        video.VideoFile = files.Add(VideoReader.VIDEO, video.Id, _video, FileExtension.Mp4);
        video.ClipFile = files.Add(VideoReader.VIDEO, video.Id, _clip, FileExtension.Mp4);
        videos.Save(video);
        videos.Show(video.Id);
        if (video.RemixedFromId is { } source) session.Run($"update videos set remixes = remixes + 1 where id = {source}");
        if (!video.IsMessage) Notify(video);
    }

    private void Notify(SavedVideo video)
    {
        var told = new HashSet<long> { video.OwnerId };
        foreach (var (person, isCharacter) in session.Rows($"select person, has_character from video_people where video = {video.Id}", row => (row.GetInt64(0), row.GetBoolean(1))))
            Tell(person, isCharacter ? NotificationType.YouTaggedOnVideo : NotificationType.NonCharacterTagOnVideo);
        foreach (var person in VideoStore.MentionedIn(video.Description)) Tell(person, NotificationType.NewMentionOnVideo);
        if (video.RemixedFromId is { } source && told.Add(videos.Get(source).OwnerId))
        {
            notices.Send(videos.Get(source).OwnerId, new SavedNotice
            {
                Type = NotificationType.YourVideoRemixed, ActorId = video.OwnerId, VideoId = source, RemixId = video.Id,
            });
        }
        foreach (var friend in session.Values<long>(
            $"select f.follower from follows f join follows b on b.follower = f.followed and b.followed = f.follower where f.followed = {video.OwnerId}"))
        {
            Tell(friend, NotificationType.NewFriendVideo);
        }

        void Tell(long person, NotificationType type)
        {
            if (lists.CanSee(person, video.Id) && told.Add(person)) notices.Send(person, new SavedNotice { Type = type, ActorId = video.OwnerId, VideoId = video.Id });
        }
    }
}
