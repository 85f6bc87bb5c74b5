/*
 * Answers the exit button by comparing the number of events now with the number at opening: opened
 * with 3 and now 5 asks, 3 and 3 leaves at once. A level that was not there at opening counts as
 * 0.
 */
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>For a user who came back to record more: asks whether to throw the new takes away.</summary>
public sealed class DiscardingAllRecordMenuButtonClickHandler(
    LevelEditorPageModel pageModel,
    ILevelEditor levelManager,
    PopupManagerHelper popupManagerHelper) : IExitButtonClickHandler
{
    public ExitButtonBehaviour ExitButtonBehaviour => ExitButtonBehaviour.DiscardingAllRecordMenu;

    public Task HandleClickAsync()
    {
        var hasNewEvents = levelManager.GetRequiredLevel().Event.Count > (pageModel.OpeningPageArgs.LevelData?.Event.Count ?? 0);
        if (hasNewEvents) popupManagerHelper.OpenDiscardAllRecordingEventsPopup(Discard, pageModel.OnExitCancelled);
        else pageModel.RequestExit(savedToDraft: false);
        return Task.CompletedTask;
    }

    private void Discard()
    {
        var original = pageModel.OriginalEditorLevel!;
        // The history needs the level being discarded, so this comes before CurrentLevel is
        // replaced.
        pageModel.OpeningPageArgs.History.GoBackTo(original, levelManager.GetRequiredLevel());
        levelManager.CurrentLevel = original;
        pageModel.RequestExit(savedToDraft: false);
    }
}
