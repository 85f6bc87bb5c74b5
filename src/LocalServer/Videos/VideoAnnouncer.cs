using LocalServer.Life;
using LocalServer.Notices;
using LocalServer.People;
using LocalServer.Storage;
using Ravura.NotificationServer;

namespace LocalServer.Videos;

/// <summary>Shows a finished video, and tells those whom it concerns; each of them once.</summary>
public class VideoAnnouncer(VideoStore videos, VideoLists lists, NoticeBoard notices, SampleUsers samples, Session session)
{
    public void Show(SavedVideo video)
    {
        videos.Show(video.Id);
        if (video.RemixedFromId is { } source) session.Run($"update videos set remixes = remixes + 1 where id = {source}");
        if (video.IsMessage) return;

        Notify(video);
        samples.SeeVideo(video.Id, video.OwnerId);
    }

    private void Notify(SavedVideo video)
    {
        var told = new HashSet<long> { video.OwnerId };
        foreach (var (person, isCharacter) in session.Rows($"select person, has_character from video_people where video = {video.Id}",
            row => (row.GetInt64(0), row.GetBoolean(1))))
            Tell(person, isCharacter ? NotificationType.YouTaggedOnVideo : NotificationType.NonCharacterTagOnVideo);
        foreach (var person in VideoStore.MentionedIn(video.Description)) Tell(person, NotificationType.NewMentionOnVideo);
        if (video.RemixedFromId is { } source && told.Add(videos.Get(source).OwnerId))
        {
            notices.Send(videos.Get(source).OwnerId, new SavedNotice
            {
                Type = NotificationType.YourVideoRemixed, ActorId = video.OwnerId, VideoId = source, RemixId = video.Id,
            });
        }
        foreach (var friend in session.Values<long>(Relations.FriendsOf(video.OwnerId))) Tell(friend, NotificationType.NewFriendVideo);

        void Tell(long person, NotificationType type)
        {
            if (lists.CanSee(person, video.Id) && told.Add(person))
                notices.Send(person, new SavedNotice { Type = type, ActorId = video.OwnerId, VideoId = video.Id });
        }
    }
}
