/*
 * Shows a theme collection as a tile that opens it when tapped. A tile is given either a
 * collection through Initialize or nothing through ShowEmpty, which leaves it as a blank,
 * untappable space.
 */
using Modules.ThemeCollection;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.Home;

/// <summary>A collection; a tap tries it on.</summary>
public sealed class CollectionTileView : BaseContextDataView<ThemeCollectionInfo>
{
    [Expected] private Button _button = null!;
    [Expected] private ThumbnailLoader _thumbnailLoader = null!;
    [Expected] private Label _name = null!;

    [Inject] private IThemeCollectionService _collectionService = null!;

    /// <summary>Keeps the room of a tile in a row that is not full.</summary>
    public void ShowEmpty()
    {
        _button.Interactable = false;
        // Only the children are hidden; the tile itself stays active, so the layout still reserves
        // its width.
        foreach (var part in Transform.Children) part.SceneObject.SetActive(false);
    }

    /// <summary>
    /// ContextData is read at the tap and not when the handler is added, so a reused tile opens the
    /// collection it shows now.
    /// </summary>
    protected override void OnCreated() => _button.OnClick += () => _button.Run(() => _collectionService.ShowCollection(ContextData!.Id));

    protected override void OnInitialized()
    {
        _name.Text = ContextData!.Name.Localized();
        _thumbnailLoader.Initialize(ContextData);
    }

    protected override void BeforeCleanup()
    {
        _button.ForgetWork();
        _thumbnailLoader.CleanUp();
    }
}
