using Models;
using Navigation.Args;
using Ravura.Models.VideoServer;
using Tarnel.Rx;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.PublishPage;

/// <summary>What the chips under the preview say about the video that is being prepared.</summary>
public sealed class VideoPostAttributesModel(LocalUserDataHolder localUser)
{
    public ReactiveProperty<VideoAccess> VideoAccess { get; } = new();

    public ReactiveProperty<bool> UploadVideo { get; } = new();

    public ReactiveProperty<string?> TemplateName { get; } = new();

    public ReactiveProperty<int> TaggedUsersCount { get; } = new();

    public ReactiveProperty<string?> OriginalCreator { get; } = new();

    /// <summary>Those who get a video message; none for a post.</summary>
    public ReactiveProperty<string?> Receivers { get; } = new();

    /// <summary>
    /// Nobody, or all who play in the video, as it will say when it is published. The public characters count as somebody here, although
    /// nobody is tagged with them.
    /// </summary>
    public void RefreshTaggedGroupsInfo(Level level)
    {
        long[] players = [.. level.GetPlayerGroupIds()];
        TaggedUsersCount.Value = players.Any(id => id != localUser.GroupId) ? players.Length : 0;
    }
}

public sealed class VideoPostAttributesPanel : BaseContextPanel<VideoPostAttributesModel>
{
    [Expected] private List<BaseVideoPostAttribute> _attributes = [];

    protected override void OnInitialized() => _attributes.ForEach(attribute => attribute.Initialize(ContextData!));

    protected override void BeforeCleanUp() => _attributes.ForEach(attribute => attribute.CleanUp());
}

/// <summary>A chip that follows one value of the model.</summary>
public abstract class BaseVideoPostAttribute : BaseContextPanel<VideoPostAttributesModel>
{
    [Expected] private Label _label = null!;

    [Inject] protected FeedLocalization Texts { get; private set; } = null!;

    protected abstract IReactive Target { get; }

    /// <summary>Those whom the video goes to take the place of those who may watch it.</summary>
    protected bool IsMessage => ContextData!.Receivers.Value is not null;

    /// <summary>Without one the chip is hidden.</summary>
    protected abstract string? Text { get; }

    protected override void OnInitialized()
    {
        Target.OnChanged += Refresh;
        ContextData!.Receivers.OnChanged += Refresh;
        Refresh();
    }

    protected override void BeforeCleanUp()
    {
        ContextData!.Receivers.OnChanged -= Refresh;
        Target.OnChanged -= Refresh;
    }

    private void Refresh()
    {
        _label.Text = Text ?? "";
        SceneObject.SetActive(_label.Text != "");
    }
}

public sealed class VideoPostAccessAttribute : BaseVideoPostAttribute
{
    protected override IReactive Target => ContextData!.VideoAccess;

    protected override string? Text => IsMessage ? null : AccessUtils.ToText(ContextData!.VideoAccess.Value);
}

public sealed class VideoPostReceiversAttribute : BaseVideoPostAttribute
{
    protected override IReactive Target => ContextData!.Receivers;

    protected override string? Text => ContextData!.Receivers.Value;
}

public sealed class VideoPostOriginalCreatorAttribute : BaseVideoPostAttribute
{
    protected override IReactive Target => ContextData!.OriginalCreator;

    protected override string? Text => ContextData!.OriginalCreator.Value is { Length: > 0 } name ? Texts.OriginalCreator(name) : null;
}

public sealed class VideoPostTaggedUsersAttribute : BaseVideoPostAttribute
{
    protected override IReactive Target => ContextData!.TaggedUsersCount;

    protected override string? Text =>
        ContextData!.TaggedUsersCount.Value is > 0 and var count ? string.Format(Texts.TaggedUsersFormat, count) : null;
}

public sealed class VideoPostTemplateAttribute : BaseVideoPostAttribute
{
    protected override IReactive Target => ContextData!.TemplateName;

    protected override string? Text => ContextData!.TemplateName.Value;
}

public sealed class VideoPostUploadedAttribute : BaseVideoPostAttribute
{
    protected override IReactive Target => ContextData!.UploadVideo;

    protected override string? Text => ContextData!.UploadVideo.Value ? Texts.UploadedVideo : null;
}
