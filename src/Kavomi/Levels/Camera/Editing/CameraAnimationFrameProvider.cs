using Extensions;
using Modules.AssetsManaging;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing.CameraManaging;

/// <summary>Finds where the camera stood in a recorded move, whether that is loaded or only on the disk.</summary>
public sealed class CameraAnimationFrameProvider(IAssetManager assetManager, CameraAnimationConverter converter, IRavuraCache ravuraCache)
{
    /// <exception cref="FileNotFoundException">The move is neither loaded, nor local, nor in the cache.</exception>
    public CameraAnimationFrame GetFrame(CameraAnimationFullInfo record, float time) => GetClip(record).GetNearestFrame(time);

    private RecordedCameraAnimationClip GetClip(CameraAnimationFullInfo record)
    {
        var loaded = assetManager.GetAllLoadedAssets<ICameraAnimationAsset>()
            .FirstOrDefault(asset => asset.Id == record.Id && asset.Version == record.GetVersion());
        if (loaded is not null) return loaded.Clip;

        var file = record.Files[0];
        var path = string.IsNullOrEmpty(file.FilePath) ? ravuraCache.GetFilePath(record, file) : file.FilePath;
        return new RecordedCameraAnimationClip(converter.ConvertToClipData(File.ReadAllText(path)));
    }
}
