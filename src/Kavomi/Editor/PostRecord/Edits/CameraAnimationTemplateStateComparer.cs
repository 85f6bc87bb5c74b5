/*
 * Keeps the camera controller's settings and the first frame of the recorded move, so that an
 * edited event can be judged against both. SaveState must run before a check, or the comparison is
 * made with empty values. Each check also notes whether the path itself is touched, from which
 * ConfirmCameraChangesHandler chooses a full or a partial regeneration.
 */
using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Compares the camera's template and settings, and where the template would begin with where the recorded move does.</summary>
public sealed class CameraAnimationTemplateStateComparer(IEventAssetProvider levelManager, ICameraTemplatesManager cameraTemplatesManager)
    : BaseAssetStateComparer(DbModelType.CameraAnimationTemplate), ICameraAnimationStateComparer
{
    private const float TOLERANCE = 0.0001f;

    private (long? TemplateId, int? Speed, int? NoiseIndex) _settings;
    private CameraAnimationFrame? _cameraAnimationFrameBeforeChange;

    public bool IsCameraPathAffectedByChanges { get; private set; }

    public override void SaveState(Event targetEvent)
    {
        _settings = SettingsOf(targetEvent);
        _cameraAnimationFrameBeforeChange = levelManager.GetCurrentCameraAnimationAsset()?.Clip.GetFrame(0);
    }

    protected override bool CheckInternal(Event targetEvent)
    {
        IsCameraPathAffectedByChanges = _settings != SettingsOf(targetEvent);
        // Unless both frames are there, the settings alone decide.
        if (_cameraAnimationFrameBeforeChange is not { } before || cameraTemplatesManager.TemplatesStartFrame is not { } now)
            return IsCameraPathAffectedByChanges;

        // Field of view counts as part of the path. Depth of field does not: a difference of 0.5
        // there alone returns true but leaves the flag false.
        IsCameraPathAffectedByChanges |= !now.HasEqualRigValues(before) || Differs(CameraAnimationProperty.FieldOfView);
        return IsCameraPathAffectedByChanges || Differs(CameraAnimationProperty.DepthOfField);

        bool Differs(CameraAnimationProperty property) => Math.Abs(now.GetValue(property) - before.GetValue(property)) > TOLERANCE;
    }

    private static (long?, int?, int?) SettingsOf(Event ev) =>
        ev.GetCameraController() is { } camera
            ? (camera.CameraAnimationTemplateId, camera.TemplateSpeed, camera.CameraNoiseSettingsIndex) : default;
}
