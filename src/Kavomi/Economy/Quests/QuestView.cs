/*
 * Fills one row of the quest list from its model: localized title and description, and either the
 * go button or the check mark, depending on whether the quest is done.
 */
using Extensions;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.PopupSystem.Popups.Quests;

/// <summary>One quest, with its "go" button or its check mark.</summary>
public sealed class QuestView : BaseContextDataView<QuestModel>
{
    private const float INACTIVE_ALPHA = 0.4f;

    [Expected] private Label _titleText = null!;
    [Expected] private Label _descriptionText = null!;
    [Expected] private Button _goButton = null!;
    [Expected] private CanvasGroup _goButtonLook = null!;
    [Expected] private SceneObject _completedMark = null!;

    [Inject] private QuestLocalization _localization = null!;

    protected override void OnCreated() => _goButton.OnClick += () => ContextData?.GoToQuestTargetAction();

    protected override void OnInitialized()
    {
        var quest = ContextData!;
        _titleText.Text = _localization.GetLocalized(quest.Title);
        _descriptionText.SetActive(!string.IsNullOrEmpty(quest.Description));
        _descriptionText.Text = Describe(quest);
        // Only the look is dimmed for an inactive quest. The tap still goes to the model's action.
        _goButtonLook.Alpha = quest.IsActive ? 1 : INACTIVE_ALPHA;
        _goButton.SetActive(!quest.IsDone);
        _completedMark.SetActive(quest.IsDone);
    }

    /// <summary>
    /// Puts the progress into the description only when the maximum is above 1. With 2 of 5,
    /// "{0}/{1}" becomes "2/5"; with a maximum of 1 the text is returned as it is.
    /// </summary>
    private string Describe(QuestModel quest)
    {
        var text = _localization.GetLocalized(quest.Description ?? "");
        try
        {
            return quest.MaxParamValue > 1 ? string.Format(text, quest.CurrentParamValue, quest.MaxParamValue) : text;
        }
        catch (FormatException exception)
        {
            // A translation with broken placeholders is shown raw, so that one bad text does not
            // keep the row from being filled.
            Log.Warning($"Incorrect description format for quest {quest.QuestType}: text - {text}, error message - {exception.Message}");
            return text;
        }
    }
}
