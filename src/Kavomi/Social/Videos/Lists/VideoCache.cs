using Ravura.Models.VideoServer;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace Modules.VideoStreaming.Feed;

/// <summary>The known part of one list, in the server's order. Videos of blocked users stay in it, unseen.</summary>
public sealed class VideoCache(IBlockedAccountsManager blockedAccounts)
{
    private readonly List<Video> _videos = [];

    /// <summary>A video is one object in all lists, but its key is that of the list it came with last.</summary>
    private readonly Dictionary<long, string?> _keys = [];

    public IEnumerable<Video> AvailableVideos => _videos.Where(video => !blockedAccounts.IsUserBlocked(video.GroupId));

    public void Insert(int index, Video video)
    {
        _videos.Insert(index, video);
        KeepKeys(video);
    }

    /// <summary>Also of videos that can't be put into the known part, and for those that are forgotten later.</summary>
    public void KeepKeys(params IEnumerable<Video> videos)
    {
        foreach (var video in videos) _keys[video.Id] = video.Key;
    }

    /// <summary>A page that was asked for twice at the same time is kept once.</summary>
    public void AddToTheEnd(IEnumerable<Video> videos)
    {
        foreach (var video in videos)
        {
            if (GetVideo(video.Id) is null) Insert(_videos.Count, video);
        }
    }

    public Video? GetVideo(long videoId) => _videos.Find(video => video.Id == videoId);

    /// <summary>By which the server knows the video's place in this list; null for one that never came with it.</summary>
    public string? GetKey(long videoId) => _keys.GetValueOrDefault(videoId);

    /// <summary>The last ones before a video, or of the whole list when it isn't there.</summary>
    public Video[] GetVideoBefore(long videoId, int count) => [.. AvailableVideos.TakeWhile(video => video.Id != videoId).TakeLast(count)];

    public Video[] GetVideoAfter(long videoId, int count) =>
        [.. AvailableVideos.SkipWhile(video => video.Id != videoId).Skip(1).Take(count)];

    public void ClearVideosBefore(long videoId, bool includingTarget)
    {
        var index = _videos.FindIndex(video => video.Id == videoId);
        if (index < 0) Clear();
        else _videos.RemoveRange(0, includingTarget ? index + 1 : index);
    }

    public void Clear() => _videos.Clear();

    public void RemoveVideo(long videoId)
    {
        if (GetVideo(videoId) is { } video) _videos.Remove(video);
    }

    public void UpdateTemplateName(string previousName, string newName)
    {
        foreach (var template in _videos.Select(video => video.MainTemplate).Where(template => template?.Title == previousName))
            template.Title = newName;
    }
}
