using Extensions;
using Modules.AssetsManaging;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing.CameraManaging;

/// <summary>Finds where a recorded camera move ends, whether it is loaded or only on the disk.</summary>
public sealed class CameraAnimationFrameProvider(IAssetManager assetManager, CameraAnimationConverter converter, IRavuraCache ravuraCache)
{
    /// <exception cref="FileNotFoundException">The move is neither loaded, nor local, nor in the cache.</exception>
    public CameraAnimationFrame GetLastFrame(CameraAnimationFullInfo record)
    {
        var loaded = assetManager.GetAllLoadedAssets<ICameraAnimationAsset>()
            .FirstOrDefault(asset => asset.Id == record.Id && asset.Version == record.GetVersion());
        if (loaded is not null) return loaded.Clip.GetFrame(loaded.Clip.Length);

        var file = record.Files[0];
        var path = string.IsNullOrEmpty(file.FilePath) ? ravuraCache.GetFilePath(record, file) : file.FilePath;
        return converter.ExtractLastFrame(File.ReadAllText(path));
    }
}
