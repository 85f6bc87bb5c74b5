/*
 * Adds a trip to the friend selection page to the choice of a level. Other levels are reported to
 * the configuration's callback at once, while ForTaggedGroups opens the page. Saving there refills
 * the list, reports the result and may show the popup again; going back reports nothing and shows
 * it with the old configuration.
 */
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer;
using Ravura.Models.VideoServer;
using UIManaging.Common.SearchPanel;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Asks who may watch a video. Single friends are picked on a page of their own.</summary>
public sealed class PrivacyPopup : BasePrivacyPopup<VideoAccess, PrivacyToggle, PrivacyPopupConfiguration>
{
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;

    /// <summary>
    /// Read while OnConfigure labels the toggles; 0 without a configuration.
    /// </summary>
    public int SelectedProfilesCount => Config?.SelectedUsers.Count ?? 0;

    protected override void OnValueSelected(VideoAccess access)
    {
        // Taken before the base call hides the popup, so that the callbacks of the selection page
        // do not depend on Config later.
        var configuration = Config!;
        base.OnValueSelected(access);
        if (access == VideoAccess.ForTaggedGroups) OpenUserSelection(configuration);
        else configuration.SelectedCallback?.Invoke(new PrivacyPopupResult(access, configuration.SelectedUsers));
    }

    private void OpenUserSelection(PrivacyPopupConfiguration configuration) => _pageManager.MoveNext(new UserSelectionPageArgs
    {
        Filter = UsersFilter.Friends,
        SelectedProfiles = configuration.SelectedUsers,
        LockedProfiles = configuration.TaggedUsers,
        OnBackButton = () =>
        {
            _pageManager.MoveBack();
            Reopen(configuration);
        },
        OnSaveButton = users => Save(configuration, users),
    });

    private void Save(PrivacyPopupConfiguration configuration, IEnumerable<GroupShortInfo> users)
    {
        var (selected, callback) = (configuration.SelectedUsers, configuration.SelectedCallback);
        // This is the caller's own list, refilled in place, so whoever holds it sees the new
        // choice.
        selected.Clear();
        selected.AddRange(users);
        callback?.Invoke(new PrivacyPopupResult(VideoAccess.ForTaggedGroups, selected));
        _pageManager.MoveBack();
        // The old configuration carries the level from before the choice; the new one marks
        // ForTaggedGroups.
        if (configuration.ReopenOnSave)
            Reopen(new PrivacyPopupConfiguration(VideoAccess.ForTaggedGroups, selected, configuration.TaggedUsers, true, callback));
    }

    private void Reopen(PrivacyPopupConfiguration configuration) => _popupManager.ShowPopup(configuration);
}

public class PrivacyToggle : PrivacyToggleBase<VideoAccess>
{
    protected override string ToText() => AccessUtils.ToText(TargetAccess);
}

/// <summary>Also says how many people are picked.</summary>
public sealed class UserSelectionPrivacyToggle : PrivacyToggle
{
    [Expected] private PrivacyPopup _privacyPopup = null!;

    protected override string ToText() =>
        _privacyPopup.SelectedProfilesCount is > 0 and var count ? $"{base.ToText()}: {count}" : base.ToText();
}
