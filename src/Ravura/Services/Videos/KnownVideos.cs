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

    /// <summary>When the server last took a heart of the user's, or who may watch.</summary>
    private readonly Dictionary<long, long> _changes = [];
    private readonly Dictionary<long, int> _changesUnderWay = [];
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

            if (_changesUnderWay.ContainsKey(fresh.Id) || askedAt < _changes.GetValueOrDefault(fresh.Id)) KeepChanges(known, fresh);
            foreach (var fact in FACTS) fact.SetValue(known, fact.GetValue(fresh));
            return known;
        }
    }

    /// <summary>Until the server has taken the change, its answers may not know of it.</summary>
    public async Task<T> SendChange<T>(long videoId, Func<Task<T>> send)
    {
        lock (_access) _changesUnderWay[videoId] = _changesUnderWay.GetValueOrDefault(videoId) + 1;
        try
        {
            return await send();
        }
        finally
        {
            lock (_access)
            {
                _changes[videoId] = Interlocked.Increment(ref _now);
                if (--_changesUnderWay[videoId] == 0) _changesUnderWay.Remove(videoId);
            }
        }
    }

    private static void KeepChanges(Video known, Video fresh)
    {
        fresh.Access = known.Access;
        fresh.TaggedGroups = known.TaggedGroups;
        fresh.NonCharacterTaggedGroups = known.NonCharacterTaggedGroups;
        if (known.LikedByCurrentUser == fresh.LikedByCurrentUser) return;

        fresh.LikedByCurrentUser = known.LikedByCurrentUser;
        fresh.KPI?.Likes += known.LikedByCurrentUser ? 1 : -1;
    }
}
