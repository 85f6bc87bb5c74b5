using LocalServer.World;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.Tasks;

namespace LocalServer.Economy;

/// <summary>What may be changed in the editors while somebody answers a task.</summary>
public class TaskEditors(TaskBook tasks, WorldTables tables)
{
    public EditorsSettings GetSettings(long id)
    {
        var plan = tasks.Get(id).Plan;
        var settings = tables.OneWith<EditorsSettings>("levels/editor-settings-default", plan.EditorSettings);
        settings.LevelEditorSettings.VideoMessageSettings.AllowSwitch = false;

        // An editor that the task doesn't lead through can't be opened from the others either.
        var postRecord = settings.PostRecordEditorSettings;
        if (!plan.Pages.Contains(Page.LevelEditor)) postRecord.EventCreationSettings.AllowEventCreation = false;
        if (plan.Pages is [Page.PostRecordEditor]) postRecord.OutfitSettings.AllowCreateNew = false;
        return settings;
    }
}
