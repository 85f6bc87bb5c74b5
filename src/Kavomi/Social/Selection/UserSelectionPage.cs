/*
 * Builds a fresh model from the page's arguments at each display, gives it to the selection widget
 * and keeps the counter and the save button in step with it. Save and GoBack only call the
 * delegates in the arguments; neither of them changes the page itself. When the page begins to
 * hide, the widget is cleaned up.
 */
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer;

namespace UIManaging.Common.SelectionPanel;

/// <summary>Lets the user pick people and hands them to whoever asked, who also decides which page comes next.</summary>
public sealed class UserSelectionPage : GenericPage<UserSelectionPageArgs>
{
    private const int MAX_SELECTED = 100;

    [Expected] private Button _saveButton = null!;
    [Expected] private Label _titleCounter = null!;
    [Expected] private UserSelectionWidget _userSelectionWidget = null!;

    [Inject] private UserSelectionLocalization _localization = null!;

    public override PageId Id => PageId.UserSelectionPage;

    public void GoBack()
    {
        if (!Manager.IsChangingPage) OpenPageArgs.OnBackButton?.Invoke();
    }

    /// <summary>
    /// Hands over a new list, so the clearing of the model when the page hides leaves it untouched.
    /// A tap during a page change is ignored.
    /// </summary>
    public void Save()
    {
        if (!Manager.IsChangingPage)
            OpenPageArgs.OnSaveButton?.Invoke([.. _userSelectionWidget.SelectedUsers.Select(item => item.ShortProfile)]);
    }

    protected override void OnDisplayStart(UserSelectionPageArgs args)
    {
        var model = new UserSelectionPanelModel(
            MAX_SELECTED, AsSelected(args.SelectedProfiles), AsSelected(args.LockedProfiles), args.TargetProfileId, args.Filter);
        model.ItemSelectionChanged += _ => ShowCount();
        _userSelectionWidget.Initialize(model);
        // Needs the widget to hold the model already, because the count is read through it.
        ShowCount();
        base.OnDisplayStart(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _userSelectionWidget.CleanUp();
        base.OnHidingBegin(onComplete);
    }

    private static IEnumerable<UserSelectionItemModel>? AsSelected(IEnumerable<GroupShortInfo>? users) =>
        users?.Select(user => new UserSelectionItemModel(user, isSelected: true));

    private void ShowCount()
    {
        var count = _userSelectionWidget.SelectedUsers.Count;
        _titleCounter.Text = string.Format(_localization.TitleFormat, count, MAX_SELECTED);
        _saveButton.Interactable = count > 0;
    }
}
