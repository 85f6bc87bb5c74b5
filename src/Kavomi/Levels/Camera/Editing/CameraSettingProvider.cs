using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Ravura.Models.ClientServer.StartPack.Metadata;
using static Modules.CameraSystem.CameraSystemCore.CameraSystemConstants.FreeLookCamera;

namespace Modules.LevelManaging.Editing.CameraManaging;

/// <summary>Holds one camera setting for each size of space that the start pack knows.</summary>
public sealed class CameraSettingProvider
{
    private CameraSetting[]? _cameraSettings;

    /// <summary>Only the first call counts.</summary>
    public void Initialize(IEnumerable<SpawnPositionSpaceSize> sizes) => _cameraSettings ??= [.. sizes.Select(CreateSetting)];

    /// <param name="spaceSizeId">The id of the position's space size.</param>
    public CameraSetting GetSettingWithSpawnPositionId(long spaceSizeId) =>
        (_cameraSettings ?? []).First(setting => setting.Id == spaceSizeId);

    private static CameraSetting CreateSetting(SpawnPositionSpaceSize size) => new()
    {
        Id = size.Id,
        OrbitRadiusMin = size.MinDistance.ToKilo(),
        OrbitRadiusMax = size.MaxDistance.ToKilo(),
        OrbitRadiusMaxDefault = size.MaxDistance.ToKilo(),
        OrbiRadiusStart = size.StartDistance.ToKilo(),
        FoVMin = size.MinFoV.ToKilo(),
        FoVMax = size.MaxFoV.ToKilo(),
        FoVStart = size.StartFoV.ToKilo(),
        DepthOfFieldMin = DOF_MIN,
        DepthOfFieldMax = DOF_MAX,
        DepthOfFieldStart = DOF_DEFAULT,
    };
}
