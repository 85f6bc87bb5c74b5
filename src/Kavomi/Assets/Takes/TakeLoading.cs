/*
 * Turns the stored files of recorded takes into assets: camera moves, faces and voices. For each
 * kind a load profile hands out loaders, and the loader's InitAsset builds the asset from Model
 * and the loaded Target, then puts it into Asset. Camera and face files are text that a converter
 * parses first, while a voice is already an AudioClip. Only the camera loader can also take its
 * content from memory.
 */
using Engine.Files;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.CameraSystem.CameraSystemCore;
using Modules.FaceAndVoice.Face.Recording;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.AssetsManaging.LoadingProfiles;

public sealed class CameraAnimationLoadProfile(IStorageRavura ravura, CameraAnimationConverter converter)
    : AssetLoadProfile<CameraAnimationFullInfo, CameraAnimLoadArgs>
{
    /// <summary>
    /// Each call makes a new loader, as a loader holds the state of one load; the converter is
    /// shared.
    /// </summary>
    public override AssetLoader<CameraAnimationFullInfo, CameraAnimLoadArgs> GetAssetLoader() =>
        new CameraAnimationLoader(ravura, converter);
}

public sealed class CameraAnimationLoader(IStorageRavura ravura, CameraAnimationConverter converter)
    : FileAssetLoader<CameraAnimationFullInfo, CameraAnimLoadArgs, TextAsset>(ravura)
{
    private const string NO_TEXT = "Animation string must be assigned for loading CameraAnimation from memory immediate";

    protected override async Task<(object? Content, string? Error)> Download(CancellationToken cancellationToken)
    {
        // With LoadFromMemoryImmediate set, the text comes from the load arguments and no file is
        // fetched.
        if (!LoadArgs.LoadFromMemoryImmediate) return await base.Download(cancellationToken);

        // A missing text is handed back as an error in the result, not thrown.
        return string.IsNullOrEmpty(LoadArgs.AnimationString) ? (null, NO_TEXT) : (new TextAsset(LoadArgs.AnimationString), null);
    }

    protected override void InitAsset()
    {
        var asset = new CameraAnimationAsset();
        // Init runs before Asset is set, so that no asset without a clip is handed out.
        asset.Init(Model, converter.ConvertToClipData(Target.Text));
        Asset = asset;
    }
}

public sealed class FaceAnimationLoadProfile(IStorageRavura ravura, FaceAnimationConverter converter)
    : AssetLoadProfile<FaceAnimationFullInfo, FaceAnimationLoadArgs>
{
    public override AssetLoader<FaceAnimationFullInfo, FaceAnimationLoadArgs> GetAssetLoader() =>
        new FaceAnimationLoader(ravura, converter);
}

public sealed class FaceAnimationLoader(IStorageRavura ravura, FaceAnimationConverter converter)
    : FileAssetLoader<FaceAnimationFullInfo, FaceAnimationLoadArgs, TextAsset>(ravura)
{
    protected override void InitAsset()
    {
        var asset = new FaceAnimationAsset();
        // The model counts in milliseconds and the clip in seconds: 2500 becomes 2.5. Dividing by
        // a float keeps the fraction.
        asset.Init(Model, converter.ConvertToFaceAnimationData(Target.Text), Model.Duration / 1000f);
        Asset = asset;
    }
}

public sealed class VoiceTrackLoadProfile(IStorageRavura ravura) : AssetLoadProfile<VoiceTrackFullInfo, VoiceTrackLoadArgs>
{
    public override AssetLoader<VoiceTrackFullInfo, VoiceTrackLoadArgs> GetAssetLoader() => new VoiceTrackLoader(ravura);
}

public sealed class VoiceTrackLoader(IStorageRavura ravura) : FileAssetLoader<VoiceTrackFullInfo, VoiceTrackLoadArgs, AudioClip>(ravura)
{
    protected override void InitAsset()
    {
        var asset = new VoiceTrackAsset();
        // Needs no converter. The asset takes over the clip and destroys it in its CleanUp.
        asset.Init(Model, Target);
        Asset = asset;
    }
}
