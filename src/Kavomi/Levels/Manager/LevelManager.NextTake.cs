/*
 * Sets up the event for the next take through nextTake, either carrying on from the target event
 * or starting from a template, and reports template progress through three events.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Template;

namespace Modules.LevelManaging.Editing.LevelManagement;

// The event for the next take.
internal sealed partial class LevelManager
{
    public event Action? TemplateApplyingStarted;
    public event Action? TemplateApplyingCompleted;
    public event Action<ApplyingTemplateArgs>? TemplateApplied;

    public void PrepareNewEventBasedOnTarget() => nextTake.ContinueTargetEvent();

    public void CreateFreshEventBasedOnTemplate(ApplyingTemplateArgs args) => nextTake.ApplyTemplate(args);

    public void CreateFreshEventBasedOnTemplate(TemplateInfo info, CharacterFullInfo[] characters) =>
        nextTake.ApplyTemplate(info, characters);

    /// <summary>
    /// Writes to the scene's event directly and doesn't pass through nextTake.
    /// </summary>
    public void UnlinkEventFromTemplate() => scene.Event.TemplateId = null;
}
