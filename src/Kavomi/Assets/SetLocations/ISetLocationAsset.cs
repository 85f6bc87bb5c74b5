using System.Diagnostics;
using Engine.CameraRig;
using Engine.Rendering;
using Ravura.Models.ClientServer.Assets;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Modules.LevelManaging.Assets;

/// <summary>The scene in which an event plays, and who stands where in it.</summary>
public interface ISetLocationAsset : IAsset<SetLocationFullInfo>
{
    string SceneName { get; }

    Scene Scene { get; }

    bool IsDayTimeControlSupported { get; }

    CharacterSpawnPositionBehaviour[] CharacterSpawnPositions { get; }

    UserPhotoVideoPlayer? MediaPlayer { get; }

    DayNightController2? DayNightController { get; }

    PictureInPictureController? PictureInPictureController { get; }

    Camera Camera { get; }

    RigBrain RigBrain { get; }

    int PlaybackTimeMs { get; }

    /// <summary>Seconds into the video on the wall.</summary>
    float VideoPlaybackTime { get; }

    /// <summary>Until the video has the picture of its moment, the wall shows what was there before.</summary>
    bool IsVideoSeeking { get; }

    Stopwatch StopWatch { get; }

    /// <exception cref="InvalidOperationException">There is no such spawn position.</exception>
    void Attach(long spawnPositionId, params IAttachableAsset[] assets);

    /// <exception cref="InvalidOperationException">The scene lacks the spawn position.</exception>
    void Attach(CharacterSpawnPositionInfo spawnPosition, params IAttachableAsset[] assets);

    void ResetPosition(IAttachableAsset[] attachedAsset);

    void ResetPosition(IAttachableAsset attachedAsset);

    void Detach(IAttachableAsset asset);

    Transform GetCharacterSpawnPositionTransform(Guid guid);

    bool IsAttached(IAttachableAsset asset);

    void SetPictureInPictureRenderScale(float renderScale);
}
