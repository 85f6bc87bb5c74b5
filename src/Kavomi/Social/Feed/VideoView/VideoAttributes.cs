using Engine.Device;
using Modules.AssetsStoraging.Core;
using Modules.Crew;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.Feed.Core;

public enum VideoAttributeType
{
    Access = 0,
    OriginalCreator = 1,
    PartOfTask = 2,
    TaggedUsers = 3,
    UsedTemplate = 4,
    Uploaded = 5,
}

public sealed record VideoAttributesModel(Video Video)
{
    public bool ShowBasedOnTemplateAttribute { get; init; } = true;

    /// <summary>The challenge that all videos around it are of, which needs no chip.</summary>
    public long OpenedWithTask { get; init; }

    /// <summary>The name of a template that is still to be made from the video.</summary>
    public string? GenerateTemplateWithName { get; init; }
}

/// <summary>Short facts about a video, each in a chip that shows only when it is true.</summary>
public sealed class VideoAttributesPanel : BaseContextPanel<VideoAttributesModel>
{
    [Expected] private List<VideoAttribute> _attributes = [];

    public event Action<VideoAttributeType>? AttributeClicked;

    protected override bool IsReinitializable => true;

    protected override void OnCreated()
    {
        foreach (var attribute in _attributes) attribute.Clicked += type => AttributeClicked?.Invoke(type);
    }

    protected override void OnInitialized()
    {
        foreach (var attribute in _attributes) attribute.Initialize(ContextData!);
        SceneObject.SetActive(_attributes.Exists(attribute => attribute.IsVisible));
    }
}

public abstract class VideoAttribute : BaseContextPanel<VideoAttributesModel>
{
    public event Action<VideoAttributeType>? Clicked;

    public bool IsVisible { get; private set; }

    protected override bool IsReinitializable => true;

    protected Video Video => ContextData!.Video;

    protected override void OnInitialized()
    {
        IsVisible = ShouldBeVisible();
        SceneObject.SetActive(IsVisible);
        if (IsVisible) OnBecomeVisible();
    }

    protected virtual void OnBecomeVisible() { }

    protected abstract bool ShouldBeVisible();

    protected void OnClicked(VideoAttributeType type) => Clicked?.Invoke(type);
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

/// <summary>The creator is in the user's crew, and no friend.</summary>
public sealed class CrewmateVideoAttribute : VideoAttribute
{
    [Inject] private CrewService _crewService = null!;

    protected override bool ShouldBeVisible() => !Video.IsFriend
        && Video.GroupId != _crewService.LocalUserMemberData?.Group.Id
        && _crewService.Model?.Members?.Exists(member => member.Group.Id == Video.GroupId) == true;
}

/// <summary>The creator is a friend.</summary>
public sealed class FriendVideoAttribute : VideoAttribute
{
    protected override bool ShouldBeVisible() => Video.IsFriend;
}

/// <summary>Others are in the video.</summary>
public sealed class TaggedUsersVideoAttribute : VideoAttribute
{
    [Expected] private Label _counter = null!;
    [Expected] private Button _button = null!;

    [Inject] private FeedLocalization _texts = null!;

    protected override void OnCreated() => _button.OnClick += () => OnClicked(VideoAttributeType.TaggedUsers);

    protected override void OnBecomeVisible() => _counter.Text = string.Format(_texts.TaggedUsersFormat, Video.TaggedGroups.Count);

    protected override bool ShouldBeVisible() => Video.TaggedGroups?.Exists(tagged => tagged.GroupId != Video.GroupId) == true;
}

/// <summary>The video is a remix; a tap leads to the original and its other remixes.</summary>
public sealed class OriginalCreatorVideoAttribute : VideoAttribute
{
    [Expected] private Label _label = null!;
    [Expected] private Button _button = null!;

    [Inject] private PageManager _pageManager = null!;
    [Inject] private FeedLocalization _texts = null!;

    protected override void OnCreated() => _button.OnClick += () =>
    {
        _pageManager.MoveNext(new PreRemixPageArgs(Video));
        OnClicked(VideoAttributeType.OriginalCreator);
    };

    protected override void OnBecomeVisible() => _label.Text = _texts.OriginalCreator(Video.OriginalCreator.Nickname);

    protected override bool ShouldBeVisible() => Video is { RemixedFromLevelId: not null, OriginalCreator: not null };
}

/// <summary>Names the template that a public video is made from, or the one that it is about to become.</summary>
public class TemplateVideoAttribute : VideoAttribute
{
    [Expected] private Label _label = null!;
    [Expected] private Button _button = null!;

    /// <summary>Stands in for the chip while the owner's own template cannot be used, because the video is not public.</summary>
    [Optional] private SceneObject? _disabledButton;

    [Inject] private IMetadataProvider _metadata = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    private bool IsAnnounced => !string.IsNullOrEmpty(ContextData!.GenerateTemplateWithName);

    protected override void OnCreated() => _button.OnClick += () =>
    {
        if (!IsAnnounced) OnClicked(VideoAttributeType.UsedTemplate);
    };

    protected override void OnInitialized()
    {
        base.OnInitialized();
        var isSuspended = Video is { GeneratedTemplateId: not null, Access: not VideoAccess.Public };
        _disabledButton?.SetActive(isSuspended && Video.GroupId == _localUser.GroupId);
    }

    protected override void OnBecomeVisible() =>
        _label.Text = IsAnnounced ? ContextData!.GenerateTemplateWithName! : Video.MainTemplate.Title;

    protected override bool ShouldBeVisible()
    {
        var hasTemplate = Video.MainTemplate is { } template && template.Id != _metadata.DefaultTemplateId;
        return IsAnnounced || (hasTemplate && ContextData!.ShowBasedOnTemplateAttribute && Video.Access == VideoAccess.Public);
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
