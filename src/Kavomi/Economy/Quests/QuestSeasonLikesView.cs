/*
 * Shows the user's progress in the quest of liking videos as a bar and a sentence, and redraws
 * both whenever the quest data is updated while the view is enabled.
 */
using Common;
using Modules.QuestManaging;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.PopupSystem.Popups.Quests;

/// <summary>How far the quest of liking videos has come.</summary>
public sealed class QuestSeasonLikesView : Component
{
    [Expected] private Label _descriptionText = null!;
    [Expected] private IntegerProgressBar _progressBar = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IQuestManager _questManager = null!;

    protected override void OnEnabled()
    {
        _questManager.QuestDataUpdated += Refresh;
        // Updates that came while the view was disabled were not heard, so it catches up here.
        Refresh();
    }

    protected override void OnDisabled() => _questManager.QuestDataUpdated -= Refresh;

    private void Refresh()
    {
        // Without leveling progress the view keeps what it showed before.
        if (_localUser.LevelingProgress is not { } progress) return;

        var likes = progress.OnboardingQuestCompletion?.Find(quest => quest.OnboardingQuestId == Constants.Quests.LIKE_VIDEOS_QUEST_ID);
        if (likes is null)
        {
            Log.Error("No progress data for season likes");
            return;
        }

        _progressBar.Initialize(new IntegerProgressBarModel(likes.ToComplete));
        _progressBar.Value = likes.CurrentProgress;
        // The number goes in twice: first to choose the wording for that count, then to fill the
        // placeholder.
        _descriptionText.Text = string.Format(Terms.Current.GetCounted("QUEST_LIKES_FORMAT", likes.ToComplete), likes.ToComplete);
    }
}
