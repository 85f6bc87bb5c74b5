/*
 * Opens the sharing popup on a click, or a notice when the user's chat is locked. A confirmed
 * choice goes into Destinations, which redraws the preview, then out through DestinationsSelected,
 * and last the popup is closed.
 */
using Extensions;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.PublishPage;

/// <summary>Shows the chats and users that a video will be sent to, and lets the user choose them.</summary>
public sealed class SendDestinationSelectionButton : Component
{
    private const float LOCKED_ALPHA = 0.5f;

    [Expected] private Button _button = null!;
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private ShareDestinationPreview _preview = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private ShareToPopupLocalization _localization = null!;

    public event Action<ShareDestinationData>? DestinationsSelected;

    public ShareDestinationData? Destinations
    {
        get;
        // Setting the value redraws the preview but raises no event, so a caller can restore an
        // earlier choice without it counting as a new one.
        set
        {
            field = value;
            _preview.Show(value);
        }
    }

    /// <summary>Ends when the popup has closed, in whatever way.</summary>
    public Task OpenSelectionPopup()
    {
        // Each opening has its own source, completed by OnClose. SetResult throws on a second
        // call, so a popup must report its closing once.
        var closing = new TaskCompletionSource();
        _popupManager.ShowPopup(new ShareToPopupConfiguration(OnDestinationsChosen, _localization.DoneButton)
        {
            PreselectedDestinationData = Destinations,
            OnClose = _ => closing.SetResult(),
        }, onTop: true);
        return closing.Task;
    }

    protected override void OnCreated() => _button.OnClick += OnClicked;

    /// <summary>
    /// Fades the button without disabling it, since a click must still explain the lock. The lock
    /// is read again each time the component is enabled.
    /// </summary>
    protected override void OnEnabled() => _canvasGroup.Alpha = _localUser.UserProfile.IsChatLocked() ? LOCKED_ALPHA : 1;

    private void OnClicked()
    {
        if (_localUser.UserProfile.IsChatLocked()) _popupManagerHelper.ShowDirectMessagesLockedPopup();
        else _ = OpenSelectionPopup();
    }

    private void OnDestinationsChosen(ShareDestinationData destinations)
    {
        // Stored first, so that handlers of the event can read the new value from the property.
        Destinations = destinations;
        DestinationsSelected?.Invoke(destinations);
        _popupManager.ClosePopupByType(PopupType.ShareTo);
    }
}
