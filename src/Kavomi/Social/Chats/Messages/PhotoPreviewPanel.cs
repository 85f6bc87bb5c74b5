/*
 * Shows a texture by switching its own scene object on; closing switches it off, and OnDisabled
 * then drops the texture.
 */
namespace UIManaging.Pages.Chats;

/// <summary>A photo over the whole screen.</summary>
public sealed class PhotoPreviewPanel : Component
{
    [Expected] private RawImage _image = null!;

    public void Show(Texture photo)
    {
        _image.Texture = photo;
        SceneObject.SetActive(true);
    }

    public void Close() => SceneObject.SetActive(false);

    protected override void OnDisabled() => _image.Texture = null;
}
