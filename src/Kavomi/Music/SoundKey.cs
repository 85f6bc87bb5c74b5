using Extensions;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Songs, user sounds and licensed tracks count their ids separately, so only both together name a sound.</summary>
public readonly record struct SoundKey(SoundType Type, long Id);

public static class SoundExtensions
{
    /// <summary>The record behind a trending sound; any other sound as it is.</summary>
    public static IPlayableMusic Unwrap(this IPlayableMusic sound) =>
        sound is PlayableTrendingUserSound trending ? trending.UserSound : sound;

    public static SoundKey GetKey(this IPlayableMusic sound) => new(sound.Unwrap().GetFavoriteSoundType(), sound.Id);

    /// <summary>False when either is missing.</summary>
    public static bool IsSameSound(this IPlayableMusic? sound, IPlayableMusic? other) =>
        sound is not null && other is not null && sound.GetKey() == other.GetKey();

    /// <summary>Who uploaded it; only user sounds have one, and not even all of those.</summary>
    public static GroupShortInfo? GetOwner(this IPlayableMusic sound) => sound switch
    {
        PlayableTrendingUserSound trending => trending.Owner,
        UserSoundFullInfo userSound => userSound.Owner,
        FavouriteMusicInfo { Type: SoundType.UserSound } favourite => favourite.Owner,
        _ => null,
    };
}

/// <summary>Lets another user's sound stand in a list as one that can be played.</summary>
public sealed class PlayableTrendingUserSound(TrendingUserSound trendingUserSound) : IPlayableMusic
{
    public TrendingUserSound TrendingUserSound => trendingUserSound;

    public UserSoundFullInfo UserSound => trendingUserSound.UserSound;

    public GroupShortInfo? Owner => trendingUserSound.Owner;

    public int UsageCount => trendingUserSound.UsageCount;

    public long Id { get => UserSound.Id; set => UserSound.Id = value; }

    public int Duration { get => UserSound.Duration; set => UserSound.Duration = value; }

    public List<FileInfo> Files { get => UserSound.Files; set => UserSound.Files = value; }
}
