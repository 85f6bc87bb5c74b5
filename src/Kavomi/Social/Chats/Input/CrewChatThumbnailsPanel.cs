/*
 * Holds one place for a photo and one for a video, and is itself active only while one of them is
 * in use. Adding again replaces the picture in its place. The Remove methods, which the remove
 * buttons also call, tell the listeners, whereas Clear empties both places silently for a caller
 * that resets its own state.
 */
namespace UIManaging.Pages.Chats;

/// <summary>The photo and the video that go with the next message.</summary>
public sealed class CrewChatThumbnailsPanel : Component
{
    [Expected] private CrewChatThumbnailItem _photoThumbnail = null!;
    [Expected] private CrewChatThumbnailItem _videoThumbnail = null!;

    public event Action? PhotoThumbnailRemoved;
    public event Action? VideoThumbnailRemoved;

    public void AddPhotoThumbnail(Texture photo) => Show(_photoThumbnail, photo);

    public void AddVideoThumbnail(Texture? thumbnail) => Show(_videoThumbnail, thumbnail);

    /// <summary>
    /// The item is hidden before the event is raised, because a listener may add the next photo at
    /// once. In the other order that new photo would be hidden again.
    /// </summary>
    public void RemovePhotoThumbnail()
    {
        Hide(_photoThumbnail);
        PhotoThumbnailRemoved?.Invoke();
    }

    public void RemoveVideoThumbnail()
    {
        Hide(_videoThumbnail);
        VideoThumbnailRemoved?.Invoke();
    }

    public void Clear()
    {
        Hide(_photoThumbnail);
        Hide(_videoThumbnail);
    }

    protected override void OnCreated()
    {
        _photoThumbnail.RemoveButton.OnClick += RemovePhotoThumbnail;
        _videoThumbnail.RemoveButton.OnClick += RemoveVideoThumbnail;
    }

    private void Show(CrewChatThumbnailItem item, Texture? picture)
    {
        SceneObject.SetActive(true);
        item.SceneObject.SetActive(true);
        item.Picture = picture;
    }

    private void Hide(CrewChatThumbnailItem item)
    {
        item.Picture = null;
        item.SceneObject.SetActive(false);
        // Looks at both items after the change: with the photo gone and a video still there, the
        // panel stays.
        SceneObject.SetActive(_photoThumbnail.SceneObject.IsActive || _videoThumbnail.SceneObject.IsActive);
    }
}

/// <summary>An icon stands in for a picture that is on its way, or could not be had.</summary>
public sealed class CrewChatThumbnailItem : Component
{
    [Expected] private RawImage _image = null!;
    [Expected] public Button RemoveButton { get; private set; } = null!;

    public Texture? Picture
    {
        set => _image.Texture = value;
    }
}
