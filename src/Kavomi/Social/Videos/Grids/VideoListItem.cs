/*
 * Shows one video with its likes and passes a tap on to the callback in its args. OnInitialized
 * fills the likes, has RefreshThumbnail start the clip, and then announces the new id. Subclasses
 * override RefreshThumbnail to draw items that have no video.
 */
using Extensions;
using Navigation.Args;

namespace UIManaging.Common;

/// <summary>A video in a list or grid.</summary>
public class VideoListItem : BaseContextDataButton<BaseLevelItemArgs>, ISelectableGridViewProvider
{
    [Expected] private VideoThumbnail _videoThumbnail = null!;
    [Expected] private SceneObject _likesParentSceneObject = null!;
    [Expected] private Label _likesAmountText = null!;
    [Optional] private SceneObject? _videoIsNotAvailableOverlay;

    public event Action? OnIdChangedEvent;

    /// <summary>Of the level; 0 for a video.</summary>
    public long Id => ContextData?.Level?.Id ?? 0;

    /// <summary>
    /// The overlay is optional, and without it the call has no effect.
    /// </summary>
    public void SwitchContentIsNotAvailableOverlay(bool isOn) => _videoIsNotAvailableOverlay?.SetActive(isOn);

    protected override void OnInitialized()
    {
        _likesParentSceneObject.SetActive(ContextData!.ShowLikes);
        _likesAmountText.Text = ContextData.Likes.ToShortenedString();
        RefreshThumbnail();
        OnIdChangedEvent?.Invoke();
    }

    /// <summary>
    /// Stops the clip before the cell lets go of its item.
    /// </summary>
    protected override void BeforeCleanup() => _videoThumbnail.CleanUp();

    protected virtual void RefreshThumbnail()
    {
        _videoThumbnail.SceneObject.SetActive(ContextData!.Video is not null);
        // A draft keeps the clip hidden and uninitialized.
        if (ContextData.Video is null) return;

        SwitchContentIsNotAvailableOverlay(false);
        _videoThumbnail.Initialize(ContextData);
    }

    protected override void OnUIInteracted()
    {
        base.OnUIInteracted();
        ContextData?.OnInteracted();
    }
}
