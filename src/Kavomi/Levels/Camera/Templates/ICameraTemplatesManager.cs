using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Knows the ready-made camera moves, which one is chosen, and the state from which they begin.</summary>
public interface ICameraTemplatesManager
{
    event Action<TemplateCameraAnimationClip>? TemplateAnimationChanged;

    CameraAnimationFrame? TemplatesStartFrame { get; }

    TemplateCameraAnimationClip CurrentTemplateClip { get; }

    /// <summary>Gives the moves the ids of the server's records, in rising order.</summary>
    void SetupCameraAnimationTemplates(IEnumerable<CameraAnimationTemplate> models, long defaultTemplateId);

    void SetStartFrameForTemplates(CameraAnimationFrame frame);

    void SaveCurrentCameraStateAsStartFrameForTemplates();

    void UpdateStartPositionForTemplate(TemplateCameraAnimationClip targetClip);

    void ChangeTemplateAnimation(long id);

    TemplateCameraAnimationClip GetTemplateClipById(long id);

    /// <summary>Moves a template to the start frame; leaves a recorded move alone.</summary>
    void PrepareClipForSimulationFrame(CameraAnimationClip clip);
}
