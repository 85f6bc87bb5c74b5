/*
 * Opens the store on a tap and passes Refresh as its close action, which reads the user's data and
 * then raises UserBalanceUpdated.
 */
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;

namespace UIManaging.Popups.Store;

/// <summary>Opens the store, and has the user's data read again when it closes.</summary>
public sealed class StoreButton : Component
{
    [Expected] private Button _button = null!;

    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private LocalUserDataHolder _localUserDataHolder = null!;

    public event Action? UserBalanceUpdated;

    protected override void OnCreated() => _button.OnClick += () => _popupManagerHelper.ShowStorePopup(showRewardsButton: false, Refresh);

    private async void Refresh()
    {
        await _localUserDataHolder.RefreshUserInfoAsync();
        // The button may have been destroyed during the wait, and then its listeners are not told.
        if (!IsDestroyed) UserBalanceUpdated?.Invoke();
    }
}
