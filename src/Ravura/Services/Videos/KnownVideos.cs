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

    /// <summary>When the server last counted a heart of the user's.</summary>
    private readonly Dictionary<long, long> _hearts = [];
    private readonly Dictionary<long, int> _heartsUnderWay = [];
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

            if (_heartsUnderWay.ContainsKey(fresh.Id) || askedAt < _hearts.GetValueOrDefault(fresh.Id)) KeepHeart(known, fresh);
            foreach (var fact in FACTS) fact.SetValue(known, fact.GetValue(fresh));
            return known;
        }
    }

    /// <summary>Until the server has counted the heart, its answers may not know of it.</summary>
    public async Task<T> SendHeart<T>(long videoId, Func<Task<T>> send)
    {
        lock (_access) _heartsUnderWay[videoId] = _heartsUnderWay.GetValueOrDefault(videoId) + 1;
        try
        {
            return await send();
        }
        finally
        {
            lock (_access)
            {
                _hearts[videoId] = Interlocked.Increment(ref _now);
                if (--_heartsUnderWay[videoId] == 0) _heartsUnderWay.Remove(videoId);
            }
        }
    }

    private static void KeepHeart(Video known, Video fresh)
    {
        if (known.LikedByCurrentUser == fresh.LikedByCurrentUser) return;

        fresh.LikedByCurrentUser = known.LikedByCurrentUser;
        fresh.KPI?.Likes += known.LikedByCurrentUser ? 1 : -1;
    }
}
