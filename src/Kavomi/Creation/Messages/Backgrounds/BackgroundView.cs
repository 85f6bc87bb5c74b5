/*
 * Shows one background option as a cell: its thumbnail, a selection outline and a mark for options
 * of the generation settings type. Init may be called again to show another option, and the
 * thumbnail then arrives later through the loader. Clicks are passed on with the option held at
 * that moment.
 */
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;

namespace UIManaging.Pages.VideoMessage;

/// <summary>A background to choose. Those that are yet to be painted carry a mark.</summary>
public sealed class BackgroundView : CellView
{
    [Expected] private Button _button = null!;
    [Expected] private RawImage _image = null!;
    [Expected] private SceneObject _selectionOutline = null!;
    [Expected] private SceneObject _aiIcon = null!;

    private readonly TextureLoader _loader;

    /// <summary>The textures belong to the provider.</summary>
    public BackgroundView() => _loader = new TextureLoader(this, texture => _image.Texture = texture, free: _ => { });

    public event Action<IBackgroundOption>? Clicked;

    public IBackgroundOption? Background { get; private set; }

    public Texture? Texture => _image.Texture;

    public void Init(IBackgroundOption background, SetLocationBackgroundThumbnailProvider thumbnailProvider)
    {
        Background = background;
        _aiIcon.SetActive(background.Type == BackgroundOptionType.GenerationSettings);
        // Clearing first lets go of the previous option's load, so a reused cell does not end up
        // with the picture of another background.
        _loader.Clear();
        _loader.Load(token => thumbnailProvider.GetThumbnailAsync(background, token));
    }

    public void SetSelected(bool isSelected) => _selectionOutline.SetActive(isSelected);

    /// <summary>
    /// Hooked up once here and not in Init, so repeated Init calls do not multiply the clicks.
    /// </summary>
    protected override void OnCreated() => _button.OnClick += () => Clicked?.Invoke(Background!);

    protected override void OnDestroyed() => _loader.Clear();
}
