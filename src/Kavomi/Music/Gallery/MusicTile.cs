/*
 * Draws genres and playlists as coloured buttons, either a few on a panel or a whole page of them.
 * Panel and page alike hand tile models to a ViewSpawner, and a tap on a tile runs the action that
 * its model carries, so a tile knows nothing of navigation. The two pages differ only in the
 * command they fire on the way back.
 */
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>A genre or a playlist, and what opens it.</summary>
public sealed record MusicTileModel(string? Name, Action OnSelect);

/// <summary>A coloured button; tiles take the colours in turn.</summary>
public sealed class MusicTile : BaseContextDataButton<MusicTileModel>
{
    [Expected] private Label _title = null!;
    [Expected] private Image _ground = null!;

    private static readonly string[] COLORS = ["grape", "pink", "sky", "bronze", "mint", "alarm"];

    protected override void OnInitialized()
    {
        _title.Text = ContextData!.Name ?? "";
        // The colour comes from the place among the siblings, not from the model: with six
        // colours, sibling 7 takes index 1, "pink". Another object under the same parent would
        // shift the colours.
        _ground.GradientColor = Look.Current.GetColor(COLORS[Transform.SiblingIndex % COLORS.Length]);
    }

    protected override void OnUIInteracted() => ContextData?.OnSelect();
}

/// <summary>The first few tiles, with a button to all of them.</summary>
public sealed class MusicTilesPanel : Component
{
    [Expected] private ViewSpawner _tiles = null!;
    [Expected] private Button _seeAllButton = null!;
    [Optional] private int _itemsCount = 3;

    private Action? _onSeeAll;

    public void Show(IEnumerable<MusicTileModel> tiles, Action onSeeAll)
    {
        _tiles.Spawn<MusicTileModel, MusicTile>(tiles.Take(_itemsCount));
        _onSeeAll = onSeeAll;
    }

    /// <summary>
    /// The handler reads the field at the time of the tap, so a later Show replaces the action
    /// without adding a second handler; before the first Show a tap does nothing.
    /// </summary>
    protected override void OnCreated() => _seeAllButton.OnClick += () => _onSeeAll?.Invoke();
}

public sealed class MusicTilesViewModel(IReadOnlyList<MusicTileModel> tiles) : MusicViewModel
{
    public IReadOnlyList<MusicTileModel> Tiles => tiles;
}

/// <summary>All tiles of a kind.</summary>
public abstract class MusicTilesView : MusicViewBase<MusicTilesViewModel>
{
    [Expected] private ViewSpawner _tiles = null!;

    protected override string Title => "Playlists";

    protected override void OnInitialized(MusicTilesViewModel model) => _tiles.Spawn<MusicTileModel, MusicTile>(model.Tiles);
}

public sealed class GenresView : MusicTilesView
{
    protected override void MoveBack() => StateController.Fire(MusicNavigationCommand.CloseGenres);
}

public sealed class PlaylistsView : MusicTilesView
{
    protected override void MoveBack() => StateController.Fire(MusicNavigationCommand.ClosePlaylists);
}
