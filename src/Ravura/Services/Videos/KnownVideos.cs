using System.Reflection;
using Ravura.Models.VideoServer;

namespace Ravura.VideoServer;

/// <summary>
/// Makes each video one object, whichever list it comes with, so that a new count, name or heart is seen wherever it is shown.
/// </summary>
public sealed class KnownVideos
{
    private static readonly PropertyInfo[] FACTS = typeof(Video).GetProperties();

    private readonly Lock _access = new();
    private readonly Dictionary<long, Video> _videos = [];

    /// <summary>When the server last took a change of the user's.</summary>
    private readonly Dictionary<(long VideoId, VideoChange Change), long> _changes = [];
    private readonly Dictionary<(long VideoId, VideoChange Change), int> _changesUnderWay = [];
    private long _now;

    /// <summary>To be read before a request, and handed over with its answer.</summary>
    public long Now => Interlocked.Read(ref _now);

    /// <summary>The known object with the facts of an answer that was asked for at that moment.</summary>
    public Video Update(Video fresh, long askedAt)
    {
        lock (_access)
        {
            if (_videos.TryAdd(fresh.Id, fresh)) return fresh;

            var known = _videos[fresh.Id];
            if (known == fresh) return known;

            if (MayLack(VideoChange.Heart)) KeepHeart(known, fresh);
            if (MayLack(VideoChange.Access)) KeepAccess(known, fresh);
            foreach (var fact in FACTS) fact.SetValue(known, fact.GetValue(fresh));
            return known;
        }

        bool MayLack(VideoChange change) =>
            _changesUnderWay.ContainsKey((fresh.Id, change)) || askedAt < _changes.GetValueOrDefault((fresh.Id, change));
    }

    /// <summary>Until the server has taken the change, its answers may not know of it.</summary>
    public async Task<T> SendChange<T>(long videoId, VideoChange change, Func<Task<T>> send)
    {
        var key = (videoId, change);
        lock (_access) _changesUnderWay[key] = _changesUnderWay.GetValueOrDefault(key) + 1;
        try
        {
            return await send();
        }
        finally
        {
            lock (_access)
            {
                _changes[key] = Interlocked.Increment(ref _now);
                if (--_changesUnderWay[key] == 0) _changesUnderWay.Remove(key);
            }
        }
    }

    private static void KeepAccess(Video known, Video fresh)
    {
        fresh.Access = known.Access;
        fresh.TaggedGroups = known.TaggedGroups;
        fresh.NonCharacterTaggedGroups = known.NonCharacterTaggedGroups;
    }

    private static void KeepHeart(Video known, Video fresh)
    {
        if (known.LikedByCurrentUser == fresh.LikedByCurrentUser) return;

        fresh.LikedByCurrentUser = known.LikedByCurrentUser;
        fresh.KPI?.Likes += known.LikedByCurrentUser ? 1 : -1;
    }
}

/// <summary>What users change of a video while answers about it are on their way.</summary>
public enum VideoChange
{
    Heart = 0,
    Access = 1,
}
