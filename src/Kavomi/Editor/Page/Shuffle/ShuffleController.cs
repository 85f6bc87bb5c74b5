/*
 * Follows the three shuffling events of the level editor while it is enabled. The beginning shows
 * the overlay and offers a way out; success shows a caption with the names of the spawn position
 * and the location; failure shows a snack bar. Both endings pass through Uncover, which withdraws
 * the way out and hides the overlay.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Covers the scene while it is shuffled, and names the place that came of it.</summary>
public sealed class ShuffleController : Component
{
    [Expected] private ShuffleOverlay _shuffleOverlay = null!;
    [Expected] private ShuffleText _shuffleText = null!;

    /// <summary>The page's own, since it lies over all that takes no touches meanwhile.</summary>
    [Optional] private WayOut? _wayOut;

    [Inject] private ILevelEditor _levelEditor = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    private bool _isLeft;

    protected override void OnEnabled()
    {
        _levelEditor.ShufflingBegun += OnShufflingBegun;
        _levelEditor.ShufflingFailed += OnShufflingFailed;
        _levelEditor.ShufflingDone += OnShufflingDone;
    }

    protected override void OnDisabled()
    {
        _levelEditor.ShufflingDone -= OnShufflingDone;
        _levelEditor.ShufflingFailed -= OnShufflingFailed;
        _levelEditor.ShufflingBegun -= OnShufflingBegun;
    }

    private void OnShufflingBegun()
    {
        _isLeft = false;
        _shuffleOverlay.Show();
        _wayOut?.Offer(Leave);
    }

    private void Leave()
    {
        // Set before the cancellation, so that a failure raised within that call already finds it
        // and shows no message to a user who chose to leave.
        _isLeft = true;
        _levelEditor.CancelShuffling();
    }

    private void OnShufflingFailed()
    {
        Uncover();
        if (!_isLeft) _snackBarHelper.ShowFailSnackBar(Terms.Current.Get("SHUFFLE_FAILED"));
    }

    private void OnShufflingDone()
    {
        var ev = _levelEditor.GetRequiredTargetEvent();
        // The brackets matter: without them a missing spawn position would skip Localized and give
        // null, while now Localized is called with a null name.
        _shuffleText.Show((ev.GetTargetSpawnPosition()?.Name).Localized(), ev.GetSetLocation().Name.Localized());
        Uncover();
    }

    private void Uncover()
    {
        _wayOut?.Withdraw();
        _shuffleOverlay.Hide();
    }
}
