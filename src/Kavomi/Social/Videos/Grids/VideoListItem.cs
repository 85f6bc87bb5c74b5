using Extensions;
using Navigation.Args;

namespace UIManaging.Common;

/// <summary>A video in a list or grid.</summary>
public sealed class VideoListItem : BaseContextDataButton<BaseLevelItemArgs>
{
    [Expected] private VideoThumbnail _videoThumbnail = null!;
    [Expected] private SceneObject _likesParentSceneObject = null!;
    [Expected] private Label _likesAmountText = null!;

    protected override void OnInitialized()
    {
        _videoThumbnail.Initialize(ContextData!);
        _likesParentSceneObject.SetActive(ContextData!.ShowLikes);
        _likesAmountText.Text = ContextData.Likes.ToShortenedString();
    }

    protected override void OnUIInteracted()
    {
        base.OnUIInteracted();
        ContextData!.OnInteracted();
    }
}

/// <summary>Somebody's videos, in rows or in one strip.</summary>
public sealed class VideoGrid : BaseRecyclingScrollerView<VideoListItem, BaseLevelItemArgs>;
