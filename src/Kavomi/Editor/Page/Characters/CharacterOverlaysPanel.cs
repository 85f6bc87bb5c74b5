/*
 * Manages a pool of buttons that float over the characters of the target event. Level events and
 * page states lead to UpdateOverlaysAccordingToState, which releases all buttons and assigns them
 * again in controller order. In OnLateUpdate each button first follows its character, then Spread
 * pushes overlapping ones apart, with the places of the last frame helping to keep their order. At
 * intervals the buttons are sorted by distance, so that the nearest gets the highest sibling
 * index.
 */
using System.Numerics;
using Extensions;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Floats a button over each character while the user can act on them.</summary>
public sealed class CharacterOverlaysPanel : BaseContextlessPanel
{
    private const float SORTING_INTERVAL = 0.5f;

    /// <summary>At the edge, where only one of two can give way, each round halves what is missing.</summary>
    private const int ROUNDS = 10;

    /// <summary>Neighbours would change places whenever one sways past the other, if it didn't count a little where they were.</summary>
    private const float WEIGHT_OF_FORMER = 0.4f;

    [Expected] private RectTransform _renderViewPort = null!;
    [Expected] private CharacterOverlay _template = null!;

    [Inject] private IAssetManager _assetManager = null!;
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private LevelEditorPageModel _pageModel = null!;

    /// <summary>
    /// An overlay's index is its character's place in the ordered controllers. The list only grows;
    /// what a smaller cast doesn't need stays hidden for later.
    /// </summary>
    private readonly List<CharacterOverlay> _overlays = [];

    private float _sortingTimer;

    /// <summary>Moves buttons of this size sideways until none lies over another. None goes farther from the middle than the reach.</summary>
    /// <param name="places">Where each belongs.</param>
    /// <param name="former">Where each was shown before.</param>
    public static void Spread(Vector2[] places, Vector2[] former, Vector2 size, float reach)
    {
        // Holds indices from left to right. With places 100 and 110 and former places 120 and 80
        // the keys are 148 and 142, so the second button stays on the left although it now belongs
        // further right.
        int[] row = [.. Enumerable.Range(0, places.Length).OrderBy(i => places[i].X + WEIGHT_OF_FORMER * former[i].X)];
        for (var round = 0; round < ROUNDS; round++)
        {
            for (var right = 1; right < row.Length; right++)
            {
                // Goes through every pair, since pushing two apart can move one of them onto a
                // third. The array of the caller is changed in place.
                for (var left = 0; left < right; left++) MoveApart(ref places[row[left]], ref places[row[right]], size, reach);
            }
        }
    }

    protected override void OnInitialized()
    {
        _levelManager.EventStarted += UpdateOverlays;
        _levelManager.CharacterSpawned += OnAssetChanged;
        _levelManager.CharacterDestroyed += UpdateOverlays;
        _levelManager.CharactersPositionsSwapped += UpdateOverlays;
        _levelManager.LevelPreviewCompleted += UpdateOverlays;
        _levelManager.PreviewCancelled += UpdateOverlays;
        _levelManager.TemplateApplyingCompleted += UpdateOverlays;
        _levelManager.SetLocationChangeFinished += OnAssetChanged;
        // Hidden until shuffling is done or has failed; both of these bring the buttons back.
        _levelManager.ShufflingBegun += HideOverlays;
        _levelManager.ShufflingDone += UpdateOverlays;
        _levelManager.ShufflingFailed += UpdateOverlays;
        _pageModel.StateChanged += UpdateOverlaysAccordingToState;
    }

    protected override void BeforeCleanUp()
    {
        // Mirrors OnInitialized; a subscription added there needs its counterpart here.
        _pageModel.StateChanged -= UpdateOverlaysAccordingToState;
        _levelManager.ShufflingFailed -= UpdateOverlays;
        _levelManager.ShufflingDone -= UpdateOverlays;
        _levelManager.ShufflingBegun -= HideOverlays;
        _levelManager.SetLocationChangeFinished -= OnAssetChanged;
        _levelManager.TemplateApplyingCompleted -= UpdateOverlays;
        _levelManager.PreviewCancelled -= UpdateOverlays;
        _levelManager.LevelPreviewCompleted -= UpdateOverlays;
        _levelManager.CharactersPositionsSwapped -= UpdateOverlays;
        _levelManager.CharacterDestroyed -= UpdateOverlays;
        _levelManager.CharacterSpawned -= OnAssetChanged;
        _levelManager.EventStarted -= UpdateOverlays;
        // Comes after the unsubscribing, so that no event can show the buttons again, and releases
        // the assets they follow.
        HideOverlays();
    }

    protected override void OnUpdate()
    {
        _sortingTimer += Time.DeltaTime;
        if (_sortingTimer < SORTING_INTERVAL) return;

        _sortingTimer = 0;
        foreach (var (index, overlay) in _overlays.OrderByDescending(overlay => overlay.Distance).Index())
            overlay.Transform.SiblingIndex = index;
    }

    protected override void OnLateUpdate()
    {
        CharacterOverlay[] shown = [.. _overlays.Where(overlay => overlay.IsFollowing)];
        // Has to be read before Follow, which overwrites Position. These are the places after the
        // last spreading.
        Vector2[] former = [.. shown.Select(overlay => overlay.Position)];
        foreach (var overlay in shown) overlay.Follow();
        // A single button can't overlap another, so the place that Follow gave it stands.
        if (shown.Length < 2) return;

        Vector2[] places = [.. shown.Select(overlay => overlay.Position)];
        // The first button's size is used for all. Positions count from the middle: in a panel
        // 1000 wide, a button 100 wide may go 450 to either side before its edge meets the
        // panel's.
        Spread(places, former, shown[0].Size, (((RectTransform)Transform).Width - shown[0].Size.X) / 2);
        foreach (var (overlay, place) in shown.Zip(places)) overlay.Position = place;
    }

    private static void MoveApart(ref Vector2 left, ref Vector2 right, Vector2 size, float reach)
    {
        var offset = right - left;
        // Buttons that only touch, or that differ enough in height, stay where they are.
        if (Math.Abs(offset.X) >= size.X || Math.Abs(offset.Y) >= size.Y) return;

        // Each side gives half: at width 100 an offset of 30 moves both by 35. An offset of -10,
        // against the order of the row, moves both by 55 and so puts them in order. At a reach of
        // 200, places 190 and 200 become 145 and 200, and the missing width falls from 90 to 45.
        var missing = (size.X - offset.X) / 2;
        left.X = Math.Max(left.X - missing, -reach);
        right.X = Math.Min(right.X + missing, reach);
    }

    private void OnAssetChanged(IAsset asset) => UpdateOverlays();

    private void UpdateOverlays() => UpdateOverlaysAccordingToState(_pageModel.EditorState);

    private void UpdateOverlaysAccordingToState(LevelEditorState state)
    {
        // Runs before the checks, so that the buttons stay hidden if one of them returns. It also
        // ends the earlier subscriptions to the assets, which Init would otherwise double.
        HideOverlays();
        if (state is not (LevelEditorState.Default or LevelEditorState.TemplateSetup)) return;
        if (_levelManager.GetCurrentActiveSetLocationAsset() is not { } setLocation) return;

        foreach (var (index, controller) in _levelManager.GetRequiredTargetEvent().GetOrderedCharacterControllers().Index())
        {
            // The index rises by one each time, so it can't pass Count, and one copy is enough.
            if (index == _overlays.Count) _overlays.Add(_template.SceneObject.Copy(Transform).GetComponent<CharacterOverlay>()!);
            // A character without an active asset keeps his slot, hidden, so the indices of those
            // after him still fit their controllers.
            if (_assetManager.GetActiveAssetOfType<ICharacterAsset>(controller.CharacterId) is { } character)
                _overlays[index].Init(setLocation, character, index, _renderViewPort);
        }
    }

    private void HideOverlays()
    {
        foreach (var overlay in _overlays.Where(overlay => overlay != null)) overlay.CleanUp();
    }
}
