/*
 * Four bars with a button each, whose press either hides the bar or runs a callback from its
 * configuration. The handlers are attached once in OnCreated, as a bar is pooled and configured
 * again for later requests. The callbacks are looked up in Configuration at the moment of the
 * press, so the one that runs belongs to the request shown then.
 */
using UIManaging.SnackBarSystem.Configurations;

namespace UIManaging.SnackBarSystem.SnackBars;

/// <summary>Stays until its button is pressed or its long time is over.</summary>
public sealed class PurchaseFailedSnackBar : SnackBar<PurchaseFailedSnackBarConfiguration>
{
    [Expected] private Button _okButton = null!;

    public override SnackBarType Type => SnackBarType.PurchaseFailed;

    protected override void OnCreated()
    {
        base.OnCreated();
        _okButton.OnClick += RequestHide;
    }

    /// <summary>
    /// Empty, so that a swipe does not reach RequestHide as it does in the base class.
    /// </summary>
    protected override void OnSwipeUp() { }
}

public sealed class InviterFollowedSnackbar : SnackBar<InviterFollowedSnackbarConfiguration>
{
    [Expected] private Label _message = null!;
    [Expected] private Button _button = null!;

    public override SnackBarType Type => SnackBarType.InviterFollowed;

    protected override void OnCreated()
    {
        base.OnCreated();
        _button.OnClick += OnClicked;
    }

    protected override void OnConfigure(InviterFollowedSnackbarConfiguration configuration)
    {
        _message.Text = "@" + configuration.Nickname;
        // A press switches the button off, so a reused bar needs it switched on again here.
        _button.Interactable = true;
    }

    private void OnClicked()
    {
        // Off before the callback runs, so one showing gives at most one call.
        _button.Interactable = false;
        Configuration?.OnClick?.Invoke();
    }
}

public sealed class StyleBattleResultCompletedSnackbar : SnackBar<StyleBattleResultCompletedSnackbarConfiguration>
{
    [Expected] private Button _viewButton = null!;

    public override SnackBarType Type => SnackBarType.StyleBattleResultCompleted;

    protected override void OnCreated()
    {
        base.OnCreated();
        _viewButton.OnClick += () => Configuration?.OnViewButtonClick?.Invoke();
    }
}

public sealed class VideoSharedToChatSnackbar : SnackBar<VideoSharedToChatSnackbarConfiguration>
{
    [Expected] private Button _viewButton = null!;

    public override SnackBarType Type => SnackBarType.VideoSharedToChat;

    protected override void OnCreated()
    {
        base.OnCreated();
        _viewButton.OnClick += () => Configuration?.OnViewButton?.Invoke();
    }
}
