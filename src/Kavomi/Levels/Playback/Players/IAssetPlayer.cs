using Extensions;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Makes one loaded asset follow the playback of an event.</summary>
public interface IAssetPlayer
{
    DbModelType TargetType { get; }

    long AssetId { get; }

    IAsset TargetAsset { get; }

    bool IsPlaying { get; }

    void SetTarget(IAsset target);

    void Play();

    void Pause();

    void Resume();

    void Stop();

    /// <summary>Shows the asset as it is some seconds into the event, without running it.</summary>
    void Simulate(float time);

    /// <summary>Ends the player's subscriptions; it is not used afterwards.</summary>
    void Cleanup();
}

public interface ITimeDependAssetPlayer
{
    /// <summary>The seconds into the asset at which the next play begins.</summary>
    void SetStartTime(float startTime);
}

public interface IAudioAssetPlayer : IAssetPlayer, ITimeDependAssetPlayer
{
    void SetVolume(float volume);
}

public interface IAssetPlayersProvider
{
    bool IsSupported(DbModelType assetType);

    /// <summary>A new player for each call; it belongs to the caller.</summary>
    IAssetPlayer CreateAssetPlayer(IAsset targetAsset);
}

public interface IPlayableTypesProvider
{
    IReadOnlyCollection<DbModelType> PlayableTypes { get; }
}
