/*
 * Shows a loot box's possible prizes as a row of cells that spins to the won one. Initializing the
 * scroller spawns the cells, repeating the assets if they are few, and places them unturned. Spin
 * then animates one number, how far the ring has turned, and Turn derives each cell's position
 * from it. At the end the winner grows and gets its frame, the others fade, and the caller is
 * told.
 */
using System.Numerics;
using Common.UI;
using Engine.Tweens;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Common.Rewards;

namespace UIManaging.Pages.Crews.TrophyHunt;

public sealed class LootBoxRewardAssetView : BaseContextDataView<LootBoxAsset>
{
    private const double FADE_SECONDS = 0.25;
    private const double GROW_SECONDS = 0.4;
    private const float SELECTED_SCALE = 2.2f;

    [Expected] private RewardThumbnail _thumbnail = null!;
    [Expected] private TierBackgroundUI _tierBackgroundUI = null!;
    [Expected] private PriceHolder _priceHolder = null!;
    [Expected] private SceneObject _selectionFrame = null!;
    [Expected] private CanvasGroup _fadeGroup = null!;

    public Sprite? HandOverPicture() => _thumbnail.HandOver();

    public void SetAsSelected()
    {
        _selectionFrame.SetActive(true);
        _priceHolder.SetCost(null, isOwned: true);
        Transform.ScaleTo(SELECTED_SCALE, GROW_SECONDS).With(Ease.OutBack).Play();
    }

    public void FadeOut() => _fadeGroup.FadeTo(0, FADE_SECONDS).Play();

    protected override void OnInitialized()
    {
        var asset = ContextData!;
        // Undoes what FadeOut and SetAsSelected left behind, so that a cell used again starts
        // visible, at normal size and without a frame.
        _fadeGroup.Alpha = 1;
        Transform.LocalScale = Vector3.One;
        _selectionFrame.SetActive(false);
        _tierBackgroundUI.SetTier(asset.AssetTierId);
        // A hard currency price wins over a soft one; an asset with neither costs 0.
        _priceHolder.SetCost(asset.HardCurrency ?? asset.SoftCurrency ?? 0, asset.HardCurrency is not null, isOwned: false);
        _thumbnail.Show(asset.Asset, Resolution._256x256);
    }
}

/// <summary>The roulette: its cells form a ring, which turns until the won one stands in the middle.</summary>
public sealed class LootboxRewardsScroller : BaseContextDataView<List<LootBoxAsset>>
{
    private const float CELL_SIZE = 215;
    private const int LEAST_CELLS = 7;
    private const int LEAST_PASSING_CELLS = 40;
    private const double SPIN_SECONDS = 3;

    [Expected] private ViewSpawner _spawner = null!;

    private LootBoxRewardAssetView[] _cells = [];
    private Motion? _spin;

    public LootBoxRewardAssetView? Winner { get; private set; }

    /// <summary>How many cells right of the middle a cell stands, once the ring has turned by so many.</summary>
    public static float PlaceOf(int cell, int cellCount, float turned) => MathF.IEEERemainder(cell - turned, cellCount);

    public void Spin(int selectedIndex, Action onComplete)
    {
        // Whole laps bring the ring back to where it was, so only selectedIndex decides the stop.
        // With 8 cells this is 40 / 8 + 1 = 6 laps; for index 3 the ring turns by 51, and
        // PlaceOf(3, 8, 51) is the remainder of -48 by 8, which is 0, the middle. The ring must
        // not be empty, or the division fails.
        var laps = LEAST_PASSING_CELLS / _cells.Length + 1;
        // Set before the motion starts, so the prize's picture can be had even while the ring
        // still turns.
        Winner = _cells[selectedIndex];
        _spin = Tween.To(() => 0f, Turn, laps * _cells.Length + selectedIndex, SPIN_SECONDS).With(Ease.OutCubic).For(this).OnComplete(() =>
        {
            Winner.SetAsSelected();
            // Compares cells, not assets: copies of the won asset from other rounds fade too.
            foreach (var cell in _cells.Where(cell => cell != Winner)) cell.FadeOut();
            onComplete();
        }).Play();
    }

    protected override void OnInitialized()
    {
        var assets = ContextData!;
        // Rounds up to whole rounds that give at least 7 cells: 3 assets need (7 + 2) / 3 = 3
        // rounds, so 9 cells, while 8 assets need one. No assets give no rounds, which avoids
        // dividing by zero.
        var rounds = assets.Count == 0 ? 0 : (LEAST_CELLS + assets.Count - 1) / assets.Count;
        Winner = null;
        // The first round keeps the order of the assets, so an index into the list is also an
        // index into the cells.
        _cells = [.. _spawner.Spawn<LootBoxAsset, LootBoxRewardAssetView>(Enumerable.Repeat(assets, rounds).SelectMany(round => round))];
        Turn(0);
    }

    /// <summary>Who leaves early has his prize all the same.</summary>
    protected override void OnDisabled() => _spin?.Kill();

    private void Turn(float turned)
    {
        foreach (var (index, cell) in _cells.Index())
            cell.SceneObject.Rect!.AnchoredPosition = new Vector2(PlaceOf(index, _cells.Length, turned) * CELL_SIZE, 0);
    }
}
