using Engine.Device;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Short facts about a video, each in a chip that shows only when it is true.</summary>
public sealed class VideoAttributesPanel : BaseContextPanel<Video>
{
    [Expected] private List<VideoAttribute> _attributes = [];

    protected override bool IsReinitializable => true;

    protected override void OnInitialized()
    {
        foreach (var attribute in _attributes) attribute.Initialize(ContextData!);
        SceneObject.SetActive(_attributes.Exists(attribute => attribute.IsVisible));
    }
}

public abstract class VideoAttribute : BaseContextPanel<Video>
{
    public bool IsVisible { get; private set; }

    protected override bool IsReinitializable => true;

    protected Video Video => ContextData!;

    protected override void OnInitialized()
    {
        IsVisible = ShouldBeVisible();
        SceneObject.SetActive(IsVisible);
        if (IsVisible) OnBecomeVisible();
    }

    protected virtual void OnBecomeVisible() { }

    protected abstract bool ShouldBeVisible();
}

/// <summary>Tells the user who may watch his own video.</summary>
public sealed class AccessVideoAttribute : VideoAttribute
{
    [Expected] private Label _label = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;

    public void Refresh(VideoAccess access) => _label.Text = AccessUtils.ToText(access);

    protected override void OnBecomeVisible() => Refresh(Video.Access);

    protected override bool ShouldBeVisible() => Video.GroupId == _localUser.GroupId;
}

/// <summary>The video comes from a gallery and was not made here.</summary>
public sealed class UploadedVideoAttribute : VideoAttribute
{
    protected override bool ShouldBeVisible() => Video.LevelId is null;
}

/// <summary>The creator is a friend.</summary>
public sealed class FriendVideoAttribute : VideoAttribute
{
    protected override bool ShouldBeVisible() => Video.IsFriend;
}

/// <summary>Others are in the video; a tap tells who.</summary>
public sealed class TaggedUsersVideoAttribute : VideoAttribute
{
    [Expected] private Label _counter = null!;
    [Expected] private Button _button = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private FeedLocalization _texts = null!;

    protected override void OnCreated() => _button.OnClick += ShowTaggedUsers;

    protected override void OnBecomeVisible() => _counter.Text = string.Format(_texts.TaggedUsersFormat, Video.TaggedGroups.Count);

    protected override bool ShouldBeVisible() => Video.TaggedGroups?.Exists(tagged => tagged.GroupId != Video.GroupId) == true;

    private void ShowTaggedUsers()
    {
        _popupManager.SetupPopup(new TaggedUsersPopupConfiguration(Video.TaggedGroups));
        _popupManager.ShowPopup(PopupType.TaggedUsers, onTop: true);
    }
}

/// <summary>Leads to a place outside that the creator has named.</summary>
public sealed class LinkVideoAttribute : VideoAttribute
{
    [Expected] private Button _button = null!;

    /// <summary>The kind of link, as the server calls it.</summary>
    [Expected] private string _linkType = "";

    protected override void OnCreated() => _button.OnClick += () => Browser.Current.Open(Video.Links[_linkType]);

    protected override bool ShouldBeVisible() => Video.Links?.ContainsKey(_linkType) == true;
}
