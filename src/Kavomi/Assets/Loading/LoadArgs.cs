using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;

namespace Modules.AssetsManaging.LoadArgs;

/// <summary>How one asset is to be loaded.</summary>
public abstract class LoadArgsBase
{
    public bool DeactivateOnLoad { get; set; }

    public CancellationToken CancellationToken { get; set; }

    /// <summary>Rather than to go without the asset while the line is down.</summary>
    public bool WaitsForLine { get; set; }
}

public abstract class LoadAssetArgs<T> : LoadArgsBase where T : IEntity;

public sealed class BodyAnimationLoadArgs : LoadAssetArgs<BodyAnimationInfo>;

public sealed class CharacterLoadArgs : LoadAssetArgs<CharacterFullInfo>
{
    public int? Layer { get; set; }

    /// <summary>Null for the character's own clothes.</summary>
    public OutfitFullInfo? Outfit { get; set; }

    public bool OptimizeMemory { get; set; }
}

public sealed class CameraAnimLoadArgs : LoadAssetArgs<CameraAnimationFullInfo>
{
    /// <summary>Builds the animation from <see cref="AnimationString"/> instead of its file, before the load returns.</summary>
    public bool LoadFromMemoryImmediate { get; set; }

    public string? AnimationString { get; set; }
}

public sealed class SetLocationLoadArgs : LoadAssetArgs<SetLocationFullInfo>
{
    /// <summary>Holds for every set location that is built from now on.</summary>
    public static float PictureInPictureRenderScale { get; set; } = 1;

    public int PictureInPictureLayerMask { get; set; }
}

public sealed class VfxLoadArgs : LoadAssetArgs<VfxInfo>
{
    public bool StopVfxAudioOnLoad { get; set; }
}

public sealed class CameraFilterVariantLoadArgs : LoadAssetArgs<CameraFilterVariantInfo>;

public sealed class CaptionLoadArgs : LoadAssetArgs<CaptionFullInfo>;

public sealed class ExternalTrackLoadArgs : LoadAssetArgs<ExternalTrackInfo>;

public sealed class FaceAnimationLoadArgs : LoadAssetArgs<FaceAnimationFullInfo>;

public sealed class PhotoLoadArgs : LoadAssetArgs<PhotoFullInfo>;

public sealed class SetLocationBackgroundLoadArgs : LoadAssetArgs<SetLocationBackground>;

public sealed class SongLoadArgs : LoadAssetArgs<SongInfo>;

public sealed class UserSoundLoadArgs : LoadAssetArgs<UserSoundFullInfo>;

public sealed class VideoClipLoadArgs : LoadAssetArgs<VideoClipFullInfo>;

public sealed class VoiceTrackLoadArgs : LoadAssetArgs<VoiceTrackFullInfo>;
