/*
 * Swaps the face animation or the voice track by unloading what is loaded of that kind before
 * loading the new one, and announces the update only if the load returned an asset.
 */
using Extensions;
using Modules.AssetsManaging;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

internal sealed class FaceAnimationChanger(IAssetManager assetManager) : BaseChanger
{
    public async void Run(FaceAnimationFullInfo? faceAnim)
    {
        assetManager.UnloadAll(DbModelType.FaceAnimation);
        // Null only clears: the unload above has already run, and neither a load nor an update
        // follows.
        if (faceAnim is not null && await StartAndLoad(assetManager, faceAnim) is not null) InvokeAssetUpdated(DbModelType.FaceAnimation);
    }
}

internal sealed class VoiceTrackChanger(IAssetManager assetManager) : BaseChanger
{
    public async void Run(VoiceTrackFullInfo voiceTrack)
    {
        assetManager.UnloadAll(DbModelType.VoiceTrack);
        if (await StartAndLoad(assetManager, voiceTrack) is not null) InvokeAssetUpdated(DbModelType.VoiceTrack);
    }
}
