using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

internal sealed class AudioChanger(IAssetManager assetManager) : BaseChanger
{
    private Action<IAsset?>? _onCompleted;
    private IAudioAsset? _previousAudio;
    private float _audioVolume;

    /// <summary>One change is pending at a time: whichever load ends first completes the latest.</summary>
    public async void Run(IPlayableMusic target, IAudioAsset? previousAudio, float audioVolume, Action<IAsset?>? onCompleted)
    {
        (_onCompleted, _previousAudio, _audioVolume) = (onCompleted, previousAudio, audioVolume);
        if (await StartAndLoad(assetManager, target) is not { } asset) return;

        var (previous, completion) = (_previousAudio, _onCompleted);
        (_previousAudio, _onCompleted) = (null, null);
        if (previous is not null && !previous.Equals(asset)) assetManager.Unload(previous.Entity);
        (asset as IAudioAsset)?.SetVolume(_audioVolume);
        InvokeAssetUpdated(asset.AssetType);
        completion?.Invoke(asset);
    }
}
