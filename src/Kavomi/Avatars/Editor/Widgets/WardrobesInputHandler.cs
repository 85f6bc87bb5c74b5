/*
 * Lets a tap through when InputBlocked is off and the last accepted tap is at least 0.25 seconds
 * old; between Enable and Disable, the publisher's events set and clear that block.
 */
namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Drops taps on wardrobe items that come too fast, or while clothes are being changed.</summary>
public sealed class WardrobesInputHandler(IWardrobeChangesPublisher? wardrobeChangesPublisher)
{
    private const double CLICK_THROTTLE_INTERVAL = 0.25;

    private double _targetTime;

    public bool InputBlocked { get; set; }

    /// <summary>
    /// Null compares as not false, so saving is allowed when there is no publisher.
    /// </summary>
    public bool CanSaveOutfit => wardrobeChangesPublisher?.CanSaveOutfit != false;

    public void Enable()
    {
        if (wardrobeChangesPublisher is null) return;

        wardrobeChangesPublisher.WardrobeStartChanging += Block;
        wardrobeChangesPublisher.WardrobeChanged += Unblock;
    }

    public void Disable()
    {
        (InputBlocked, _targetTime) = (false, 0);
        if (wardrobeChangesPublisher is null) return;

        wardrobeChangesPublisher.WardrobeChanged -= Unblock;
        wardrobeChangesPublisher.WardrobeStartChanging -= Block;
    }

    public void Process(Action? callback)
    {
        if (InputBlocked || Time.Now < _targetTime) return;

        // Only accepted taps move the limit: after one at 10.00, a tap at 10.10 is dropped and one
        // at 10.25 passes.
        _targetTime = Time.Now + CLICK_THROTTLE_INTERVAL;
        callback?.Invoke();
    }

    private void Block() => InputBlocked = true;

    private void Unblock() => InputBlocked = false;
}
