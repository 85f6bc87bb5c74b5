using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Fetches the full record behind an entry of the favourites, which is what a level needs.</summary>
public sealed class FavoriteSoundAdapter(IMusicRavura ravura, FavouriteMusicInfo favoriteSound) : IDisposable
{
    private readonly LatestAttempt _request = new();

    /// <summary>Null until it is fetched, and when that has failed.</summary>
    public IPlayableMusic? TargetSound { get; private set; }

    public async Task GetTargetSoundAsync()
    {
        var token = _request.Begin();
        IPlayableMusic? sound = favoriteSound.Type switch
        {
            SoundType.Song => Read(await ravura.GetSongAsync(favoriteSound.Id, token)),
            SoundType.ExternalSong => Read(await ravura.GetTrackDetails(favoriteSound.Id, token)),
            SoundType.UserSound => Read(await ravura.GetUserSoundAsync(favoriteSound.Id, token)),
            _ => throw new ArgumentOutOfRangeException(nameof(favoriteSound)),
        };
        if (!token.IsCancellationRequested) TargetSound = sound;
    }

    public void Dispose() => _request.Cancel();

    private T? Read<T>(Result<T> result) => result.ModelOrNull(
        $"[{nameof(FavoriteSoundAdapter)}] Failed to get sound of type {favoriteSound.Type} with id: {favoriteSound.Id} # ");
}
