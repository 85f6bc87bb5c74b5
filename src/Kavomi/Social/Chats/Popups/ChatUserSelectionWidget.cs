/*
 * Connects a UserSelectionPanelModel with the list that picks from it and with a counter label.
 * OnInitialized hands the model to the selection widget, follows its events and writes the counter
 * once; later selection changes rewrite it. Reaching the limit shows a snack bar that names the
 * same maximum as the counter.
 */
using UIManaging.Common;
using UIManaging.Common.SelectionPanel;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Friends are picked for a chat, while a counter tells how full it gets.</summary>
public sealed class ChatUserSelectionWidget : BaseContextDataView<UserSelectionPanelModel>
{
    [Expected] private UserSelectionWidget _userSelectionWidget = null!;
    [Expected] private Label _userCounter = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;

    /// <summary>The members who need not be picked, such as the user himself.</summary>
    public int DefaultUserCount { get; set; } = 1;

    /// <summary>
    /// The model limits the picked users alone, so the default ones are added: 19 to pick and 1
    /// default give 20, and with 3 picked the counter reads 4/20.
    /// </summary>
    private int MaxMembers => ContextData!.MaxSelected + DefaultUserCount;

    protected override void OnInitialized()
    {
        _userSelectionWidget.Initialize(ContextData!);
        ContextData!.ItemSelectionChanged += _ => UpdateCounter();
        ContextData.SelectionLimitReached += OnSelectionLimitReached;
        UpdateCounter();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is null || IsDestroyed) return;

        ContextData.SelectionLimitReached -= OnSelectionLimitReached;
        _userSelectionWidget.CleanUp();
    }

    private void UpdateCounter() => _userCounter.Text = $"{ContextData!.SelectedItems.Count + DefaultUserCount}/{MaxMembers}";

    private void OnSelectionLimitReached() =>
        _snackBarHelper.ShowFailSnackBar(string.Format(_localization.MemberLimitSnackbarMessageFormat, MaxMembers));
}
