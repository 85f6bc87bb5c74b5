using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Feed.Core;

public sealed class TaggedUsersPopupConfiguration(IReadOnlyCollection<TaggedGroup> taggedGroups) : PopupConfiguration(PopupType.TaggedUsers, null, null)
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
    [Expected] private UserProfileButton _profileButton = null!;

    protected override void OnInitialized()
    {
        _portrait.Initialize(new UserPortraitModel { UserGroupId = ContextData!.GroupId });
        _nickname.Text = ContextData.GroupNickname;
        _profileButton.Init(ContextData.GroupId, ContextData.GroupNickname);
    }
}
