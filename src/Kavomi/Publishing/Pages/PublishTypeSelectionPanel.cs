using Extensions;
using Navigation.Args;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.PublishPage;

/// <summary>Post or video message. The latter is locked while the user may not write to others yet.</summary>
public sealed class PublishTypeSelectionPanel : Component
{
    private const float LOCKED_ALPHA = 0.5f;

    [Expected] private Toggle _post = null!;
    [Expected] private Toggle _message = null!;
    [Expected] private CanvasGroup _messageCanvasGroup = null!;
    [Expected] private Button _messageLockedButton = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;

    public event Action<PublishingType>? PublishTypeChanged;

    public PublishingType CurrentlySelected => _message.IsOn ? PublishingType.VideoMessage : PublishingType.Post;

    /// <param name="initialSelected">What is chosen already.</param>
    /// <param name="offersMessage">Not for what is made for a challenge: a message takes part in none.</param>
    public void Init(PublishingType initialSelected, bool offersMessage = true)
    {
        var isLocked = _localUser.UserProfile.IsChatLocked();
        (initialSelected == PublishingType.VideoMessage && offersMessage && !isLocked ? _message : _post).SetIsOnWithoutNotify(true);
        SceneObject.SetActive(offersMessage);
        _messageCanvasGroup.Alpha = isLocked ? LOCKED_ALPHA : 1;
        _messageLockedButton.SceneObject.SetActive(isLocked);
    }

    protected override void OnCreated()
    {
        _message.OnValueChanged += _ => PublishTypeChanged?.Invoke(CurrentlySelected);
        _messageLockedButton.OnClick += _popupManagerHelper.ShowDirectMessagesLockedPopup;
    }
}
