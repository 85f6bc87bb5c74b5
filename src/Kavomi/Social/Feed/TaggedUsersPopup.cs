/*
 * Lists the tagged groups that the configuration brings, one row for each. A tap on a row loads
 * the profile first and leaves for its page only if there is one; otherwise the list stays open
 * and an alert comes on top of it. The row closes the popup by its type, as it holds no reference
 * to it.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Feed.Core;

public sealed class TaggedUsersPopupConfiguration(IReadOnlyCollection<TaggedGroup> taggedGroups)
    : PopupConfiguration(PopupType.TaggedUsers, null, null)
{
    public IReadOnlyCollection<TaggedGroup> TaggedGroups => taggedGroups;
}

/// <summary>Lists who is in a video.</summary>
public sealed class TaggedUsersPopup : BasePopup<TaggedUsersPopupConfiguration>
{
    [Expected] private ViewSpawner _rows = null!;
    [Expected] private Button _overlayButton = null!;

    protected override void OnConfigure(TaggedUsersPopupConfiguration configuration) =>
        _rows.Spawn<TaggedGroup, FeedTaggedUserItemView>(configuration.TaggedGroups);

    protected override void OnCreated() => _overlayButton.OnClick += Hide;
}

/// <summary>Somebody who is in a video. A tap leads to the profile.</summary>
public sealed class FeedTaggedUserItemView : BaseContextDataView<TaggedGroup>
{
    [Expected] private UserPortraitView _portrait = null!;
    [Expected] private Label _nickname = null!;
    [Expected] private Button _button = null!;

    [Inject] private IProfilesProvider _profiles = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PageManager _pageManager = null!;

    protected override void OnCreated() => _button.OnClick += () => _button.Run(OpenProfile);

    protected override void OnInitialized()
    {
        _portrait.Initialize(new UserPortraitModel { UserGroupId = ContextData!.GroupId });
        _nickname.Text = ContextData.GroupNickname;
    }

    private async Task OpenProfile()
    {
        // Kept over the wait, because the row's context may be another one afterwards.
        var tagged = ContextData!;
        var profile = await _profiles.GetProfile(tagged.GroupId);
        // While the profile was loading, the row may have got somebody else, been hidden, or a
        // change of page may have begun. Then neither the page nor the alert may appear.
        if (!IsShowing(tagged) || !IsActiveAndEnabled || _pageManager.IsChangingPage) return;
        // The profile serves just to find out whether there is one; the page gets its id and name
        // from the tagged group.
        if (profile is null)
        {
            ShowNotFound();
            return;
        }

        _popupManager.ClosePopupByType(PopupType.TaggedUsers);
        _pageManager.MoveNext(new UserProfileArgs(tagged.GroupId, tagged.GroupNickname));
    }

    private void ShowNotFound() => _popupManager.ShowPopup(new AlertPopupConfiguration
    {
        PopupType = PopupType.AlertWithTitlePopup,
        Title = Terms.Current.Get("PROBLEM_TITLE"),
        Description = Terms.Current.Get("TAGGED_USER_MISSING"),
        ConfirmButtonText = Terms.Current.Get("POPUP_OK"),
    }, onTop: true);
}
