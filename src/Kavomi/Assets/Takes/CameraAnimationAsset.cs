/*
 * Couples the model of a camera animation with the clip built from its curves. A loader creates
 * the asset and calls Init before anyone reads Clip or Version.
 */
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Assets;

public interface ICameraAnimationAsset : IAsset<CameraAnimationFullInfo>
{
    RecordedCameraAnimationClip Clip { get; }

    /// <summary>Of its file.</summary>
    string? Version { get; }
}

/// <summary>The recorded move of an event's camera.</summary>
public sealed class CameraAnimationAsset : RepresentationAsset<CameraAnimationFullInfo>, ICameraAnimationAsset
{
    public override DbModelType AssetType => DbModelType.CameraAnimation;

    /// <summary>
    /// Null until Init has run, despite its type.
    /// </summary>
    public RecordedCameraAnimationClip Clip { get; private set; } = null!;

    public string? Version => RepresentedModel.GetVersion();

    /// <summary>
    /// Takes curves that are already converted, one for each animated camera property.
    /// </summary>
    public void Init(CameraAnimationFullInfo model, Dictionary<CameraAnimationProperty, AnimationCurve> animationCurves)
    {
        BasicInit(model);
        Clip = new RecordedCameraAnimationClip(animationCurves);
    }
}
