/*
 * Keeps track of the chosen camera template and of the frame from which templates start.
 * SetupCameraAnimationTemplates has to run first, since it gives the clips the ids by which they
 * are looked up. Before a template plays or is simulated, it gets the start frame and the radius
 * limit of the applied setting.
 */
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.CameraSystem.CameraSystemCore;

internal sealed class CameraTemplatesManager(
    FreeLookRigController rigController, CameraSettingControl settingControl, CameraAnimationHolder holder) : ICameraTemplatesManager
{
    private long _currentClipId;

    public event Action<TemplateCameraAnimationClip>? TemplateAnimationChanged;

    public CameraAnimationFrame? TemplatesStartFrame { get; private set; }

    public TemplateCameraAnimationClip CurrentTemplateClip => GetTemplateClipById(_currentClipId);

    public void SetupCameraAnimationTemplates(IEnumerable<CameraAnimationTemplate> models, long defaultTemplateId)
    {
        holder.SetIdsForTemplates(models);
        // Sets the default without raising TemplateAnimationChanged; only a later change to
        // another id does that.
        _currentClipId = defaultTemplateId;
    }

    /// <summary>
    /// Throws when no clip has the id.
    /// </summary>
    public TemplateCameraAnimationClip GetTemplateClipById(long id) => holder.Clips.First(clip => clip.Id == id);

    public void ChangeTemplateAnimation(long id)
    {
        if (id == _currentClipId) return;

        // The lookup comes before the assignment, so an unknown id throws and leaves the current
        // choice as it was.
        var clip = GetTemplateClipById(id);
        _currentClipId = id;
        TemplateAnimationChanged?.Invoke(clip);
    }

    public void SetStartFrameForTemplates(CameraAnimationFrame frame) => TemplatesStartFrame = frame;

    public void SaveCurrentCameraStateAsStartFrameForTemplates()
    {
        // A resting rig may hold values that differ from the picture, so it takes the camera's
        // pose before the frame is read.
        if (!rigController.IsActive) rigController.InheritCameraSceneObjectPosition();
        TemplatesStartFrame = rigController.GetFrame(CameraAnimationFrameExtension.AllProperties);
    }

    public void UpdateStartPositionForTemplate(TemplateCameraAnimationClip targetClip)
    {
        if (TemplatesStartFrame is null)
        {
            // Read without taking over the camera's pose, which would undo the start values of a resting rig.
            settingControl.SetupCameraStartSettings();
            TemplatesStartFrame = rigController.GetFrame(CameraAnimationFrameExtension.AllProperties);
        }

        // Read anew each time, because a wall behind the camera can lower this limit between two
        // starts.
        targetClip.MaxOrbitRadius = settingControl.RequiredSetting.OrbitRadiusMax;
        targetClip.StartFrom(TemplatesStartFrame);
    }

    public void PrepareClipForSimulationFrame(CameraAnimationClip clip)
    {
        // Clips that are not templates need no start frame and are left alone.
        if (clip is TemplateCameraAnimationClip template) UpdateStartPositionForTemplate(template);
    }
}
