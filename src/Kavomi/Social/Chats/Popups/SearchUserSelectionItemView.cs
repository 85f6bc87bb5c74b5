using Extensions;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Common.SearchPanel;

/// <summary>Somebody to write to. Those who cannot get messages yet are dimmed, and a tap tells why.</summary>
public sealed class SearchUserSelectionItemView : SearchUserBaseItemView
{
    private const float LOCKED_ALPHA = 0.5f;

    [Expected] private CanvasGroup _canvasGroup = null!;

    /// <summary>Lies over the row of a locked user.</summary>
    [Expected] private Button _lockedButton = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ProfileLocalization _profileLocalization = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _lockedButton.OnClick += () => _snackBarHelper.ShowMessagesLockedSnackBar(_profileLocalization.MessagesLockedSnackBar);
    }

    protected override void OnInitialized()
    {
        base.OnInitialized();
        var isLocked = ContextData.IsChatLocked();
        _canvasGroup.Alpha = isLocked ? LOCKED_ALPHA : 1;
        _lockedButton.SceneObject.SetActive(isLocked);
    }
}
