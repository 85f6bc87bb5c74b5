using System.Numerics;
using Modules.PhotoBooth;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>How the editor's camera frames one part of the body.</summary>
public sealed class EditorZoomingPreset
{
    [Expected] public BodyDisplayMode DisplayMode { get; set; }

    /// <summary>The field of view, in degrees.</summary>
    [Expected] public float ZoomValue { get; set; }

    [Optional] public float? ZoomValueForNarrowScreen { get; set; }
    [Optional] public string TargetBoneName { get; set; } = "";
    [Optional] public Vector3 TargetOffset { get; set; }
    [Optional] public Vector3 CameraOffset { get; set; }
    [Optional] public Vector3? CameraOffsetForNarrowScreen { get; set; }

    /// <summary>The bone of the avatar that is shown now.</summary>
    public Transform? ZoomingTarget { get; set; }

    public Vector3? TargetPosition => ZoomingTarget != null ? ZoomingTarget.Position + TargetOffset : null;

    public float GetInterpolatedZoomValue(float t) => float.Lerp(ZoomValue, ZoomValueForNarrowScreen ?? ZoomValue, t);

    public Vector3 GetInterpolatedCameraOffset(float t) => Vector3.Lerp(CameraOffset, CameraOffsetForNarrowScreen ?? CameraOffset, t);
}

public sealed class EditorZoomingPresetsContainer
{
    [Expected] public long RaceId { get; set; }
    [Expected] public EditorZoomingPreset[] Presets { get; set; } = [];
}
