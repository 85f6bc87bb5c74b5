using System.Globalization;
using Engine.Files;

namespace Modules.UserScenarios.Implementation.LevelCreation;

/// <summary>Remembers which video a level was remixed from. The server tells it only of remixes that are published.</summary>
internal static class RemixSources
{
    /// <summary>Keeps the video if it is known, and else answers the one that was kept.</summary>
    public static long? Follow(long levelId, long? videoId)
    {
        var key = $"RemixedVideo{levelId}";
        if (videoId is { } known) Preferences.Current.Set(key, known.ToString(CultureInfo.InvariantCulture));
        return videoId ?? (long.TryParse(Preferences.Current.GetString(key), CultureInfo.InvariantCulture, out var kept) ? kept : null);
    }
}
