/*
 * Turns a music record into an asset that is ready to play on the song source. A load profile
 * gives each loader a new, empty asset; the loader obtains the clip, and InitAsset joins record,
 * source and clip in that asset. Songs and user sounds keep the download of FileAssetLoader, while
 * external tracks ask the licensed music provider. As that provider's clips can be shared, the
 * external track loader disowns its target and the matching unloader consults the cache before it
 * cleans up.
 */
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.AssetsManaging.Unloaders;
using Modules.LevelManaging.Assets;
using Modules.Sound;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using IPlayableMusic = Ravura.Models.Common.IPlayableMusic;

namespace Modules.AssetsManaging.LoadingProfiles;

public sealed class SongLoadProfile(IStorageRavura ravura, AudioSourceManager audioSources) : AssetLoadProfile<SongInfo, SongLoadArgs>
{
    public override AssetLoader<SongInfo, SongLoadArgs> GetAssetLoader() =>
        new MusicLoader<SongInfo, SongLoadArgs>(ravura, audioSources, new SongAsset());
}

public sealed class UserSoundLoadProfile(IStorageRavura ravura, AudioSourceManager audioSources)
    : AssetLoadProfile<UserSoundFullInfo, UserSoundLoadArgs>
{
    public override AssetLoader<UserSoundFullInfo, UserSoundLoadArgs> GetAssetLoader() =>
        new MusicLoader<UserSoundFullInfo, UserSoundLoadArgs>(ravura, audioSources, new UserSoundAsset());
}

public sealed class ExternalTrackLoadProfile(IStorageRavura ravura, AudioSourceManager audioSources, ILicensedMusicProvider licensedMusic)
    : AssetLoadProfile<ExternalTrackInfo, ExternalTrackLoadArgs>
{
    public override AssetLoader<ExternalTrackInfo, ExternalTrackLoadArgs> GetAssetLoader() =>
        new ExternalTrackLoader(ravura, audioSources, licensedMusic);

    public override AssetUnloader GetUnloader() => new ExternalTrackUnloader(licensedMusic);
}

/// <summary>
/// The loader fills the very instance it is given, so each loader needs an asset of its own;
/// sharing one would overwrite the record and clip of an earlier load.
/// </summary>
public class MusicLoader<TEntity, TArgs>(IStorageRavura ravura, AudioSourceManager audioSources, BaseMusicAsset<TEntity> emptyAsset)
    : FileAssetLoader<TEntity, TArgs, AudioClip>(ravura) where TEntity : class, IPlayableMusic where TArgs : LoadArgsBase
{
    protected override void InitAsset()
    {
        // Model and Target must both be there by now. The asset is initialised before it is
        // published through Asset, so that nobody gets one without a record.
        emptyAsset.Init(Model, audioSources.SongAudioSource, Target);
        Asset = emptyAsset;
    }
}

public sealed class ExternalTrackLoader(IStorageRavura ravura, AudioSourceManager audioSources, ILicensedMusicProvider licensedMusic)
    : MusicLoader<ExternalTrackInfo, ExternalTrackLoadArgs>(ravura, audioSources, new ExternalTrackAsset())
{
    /// <summary>The provider hands one clip to all who ask at the same time.</summary>
    protected override bool OwnsTarget => false;

    protected override async Task<(object? Content, string? Error)> Download(CancellationToken cancellationToken)
    {
        // The second function tells AskForFile which answers mean that the line is down. Clip and
        // error message are then passed on as they came.
        var response = await AskForFile(
            () => licensedMusic.GetExternalTrackClip(Model.Id, cancellationToken), response => response.IsLineDown, cancellationToken);
        return (response.AudioClip, response.ErrorMessage);
    }
}

public sealed class ExternalTrackUnloader(ILicensedMusicProvider licensedMusic) : AssetUnloader
{
    public override void Unload(IAsset asset, Action? onSuccess)
    {
        // CleanUp destroys the clip, which would ruin it for the cache that still keeps it. In
        // that case the asset is left as it is, and the callback runs all the same.
        if (!licensedMusic.IsKeptByCache(asset.Id)) asset.CleanUp();
        onSuccess?.Invoke();
    }
}
