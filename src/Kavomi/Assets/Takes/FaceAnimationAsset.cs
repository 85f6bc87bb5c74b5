/*
 * Couples the model of a face animation with its playable clip. Init has to come first, since
 * FirstFrameCue and CleanUp both use the clip.
 */
using Extensions;
using Modules.FaceAndVoice.Face.Core;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Assets;

public interface IFaceAnimationAsset : IAsset<FaceAnimationFullInfo>
{
    /// <summary>Milliseconds at which the clip's own time line begins.</summary>
    int FirstFrameCue { get; }

    FaceAnimationClip FaceAnimationClip { get; }
}

/// <summary>A recorded face, ready for any character.</summary>
public sealed class FaceAnimationAsset : RepresentationAsset<FaceAnimationFullInfo>, IFaceAnimationAsset
{
    public override DbModelType AssetType => DbModelType.FaceAnimation;

    public FaceAnimationClip FaceAnimationClip { get; private set; } = null!;

    /// <summary>
    /// A cue in the model wins. Otherwise the clip's start time is turned from seconds into whole
    /// milliseconds, so 1.25 gives 1250; a clip without frames gives 0.
    /// </summary>
    public int FirstFrameCue => RepresentedModel.MusicStartCue
        ?? (FaceAnimationClip.FaceAnimationData is { Frames.Count: > 0 } ? (int)(FaceAnimationClip.TimeCurveStartValue * 1000) : 0);

    /// <param name="duration">In seconds.</param>
    public void Init(FaceAnimationFullInfo represent, FaceAnimationData faceAnimationData, float duration)
    {
        FaceAnimationClip = new FaceAnimationClip(faceAnimationData) { Duration = duration };
        BasicInit(represent);
    }

    public override void CleanUp() => FaceAnimationClip.Clear();
}
