/*
 * Ties a music record to its clip and to an audio source handed in from outside, so that a stretch
 * of it can be played for a set length. The three kinds differ only in record type and AssetType;
 * the behaviour sits in BaseMusicAsset. Init must come first, because id, equality and playback
 * rest on what it stores. PlayFixedRange puts the clip on the source, and CleanUp takes it off
 * again before destroying it.
 */
using Extensions;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Assets;

/// <summary>An event's music, of whichever kind. All share one audio source.</summary>
public interface IAudioAsset : IAsset
{
    IPlayableMusic MusicModel { get; }

    /// <summary>In seconds.</summary>
    float TotalLength { get; }

    AudioSource AudioSource { get; }

    /// <summary>Null once it is unloaded.</summary>
    AudioClip? Clip { get; set; }

    /// <summary>Both in seconds.</summary>
    void PlayFixedRange(float startPoint, float playLength);

    void SetVolume(float volume);
}

public interface ISongAsset : IAudioAsset, IAsset<SongInfo>;

public interface IUserSoundAsset : IAudioAsset, IAsset<UserSoundFullInfo>;

public interface IExternalTrackAsset : IAudioAsset, IAsset<ExternalTrackInfo>;

public abstract class BaseMusicAsset<TEntity> : RepresentationAsset<TEntity>, IAudioAsset where TEntity : class, IPlayableMusic
{
    public IPlayableMusic MusicModel => RepresentedModel;

    /// <summary>
    /// Falls back to 0 before Init and after CleanUp, when there is no clip.
    /// </summary>
    public float TotalLength => Clip?.Length ?? 0;

    public AudioSource AudioSource { get; private set; } = null!;

    public AudioClip? Clip { get; set; }

    public void Init(TEntity represent, AudioSource source, AudioClip clip)
    {
        (AudioSource, Clip) = (source, clip);
        source.PlaysOnEnable = false;
        BasicInit(represent);
    }

    public void PlayFixedRange(float startPoint, float playLength)
    {
        // The source is shared, so another asset's clip may be on it; the clip is set anew for
        // each play.
        AudioSource.Clip = Clip;
        AudioSource.Position = startPoint;
        AudioSource.Play();
        // StopAt takes a moment of the engine's clock, not a length: at 100 with a playLength of 5
        // it is 105.
        AudioSource.StopAt(AudioEngine.Current.Now + playLength);
    }

    public void SetVolume(float volume) => AudioSource.Volume = volume;

    public override void CleanUp()
    {
        // Clears the source only while it holds this very clip, so that cleaning up one asset does
        // not silence another that has since taken the source.
        if (AudioSource != null && ReferenceEquals(AudioSource.Clip, Clip)) AudioSource.Clip = null;
        Clip?.Destroy();
        Clip = null;
    }
}

public sealed class SongAsset : BaseMusicAsset<SongInfo>, ISongAsset
{
    public override DbModelType AssetType => DbModelType.Song;
}

public sealed class UserSoundAsset : BaseMusicAsset<UserSoundFullInfo>, IUserSoundAsset
{
    public override DbModelType AssetType => DbModelType.UserSound;
}

public sealed class ExternalTrackAsset : BaseMusicAsset<ExternalTrackInfo>, IExternalTrackAsset
{
    public override DbModelType AssetType => DbModelType.ExternalTrack;
}
