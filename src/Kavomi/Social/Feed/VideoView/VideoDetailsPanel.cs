/*
 * Fills a portrait, name, chips, description and song line from one video, and passes the events
 * of its chips, description and song line on as its own.
 */
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.Feed.Core;

/// <summary>
/// With a null or empty GenerateTemplateWithName no template is announced, and the template chip
/// falls back on the video's own template.
/// </summary>
public sealed record VideoDetailsModel(Video Video, string? GenerateTemplateWithName);

/// <summary>A video's owner, chips, description and song, away from its player.</summary>
public sealed class VideoDetailsPanel : BaseContextDataView<VideoDetailsModel>
{
    [Expected] private UserPortraitView _portrait = null!;
    [Expected] private Label _nickname = null!;
    [Expected] private VideoAttributesPanel _attributesPanel = null!;
    [Expected] private FeedVideoDescription _description = null!;
    [Expected] private VideoSongPanel _songPanel = null!;

    public event Action<VideoAttributeType>? VideoAttributeClicked;

    public event Action? SongClicked;

    /// <inheritdoc cref="FeedVideoDescription.PageRequested"/>
    public event Action? PageRequested;

    protected override void OnCreated()
    {
        // The handler looks up the panel's event only when a chip is tapped, so listeners that
        // subscribe after creation are reached too.
        _attributesPanel.AttributeClicked += type => VideoAttributeClicked?.Invoke(type);
        _songPanel.Clicked += () => SongClicked?.Invoke();
        _description.PageRequested += () => PageRequested?.Invoke();
    }

    protected override void OnInitialized()
    {
        var (video, templateName) = ContextData!;
        _portrait.Initialize(UserPortraitModel.OwnerOf(video));
        _nickname.Text = video.Owner.Nickname;
        // OpenedWithTask stays 0 and ShowBasedOnTemplateAttribute stays true, so neither the
        // challenge chip nor the template chip is held back here.
        _attributesPanel.Initialize(new VideoAttributesModel(video) { GenerateTemplateWithName = templateName });
        _description.Init(video);
        _songPanel.Initialize(video);
    }
}
