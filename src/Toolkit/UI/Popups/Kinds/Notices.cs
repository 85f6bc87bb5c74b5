/*
 * Connects the buttons of three small popups to their configurations. Closing goes through the
 * plain Hide, so OnClose gets null whichever button was tapped, and a choice is told only by its
 * own callback. The contact notice also fills in a title and a randomly drawn look each time it is
 * configured.
 */
using System.Collections;
using Extensions;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Asks before somebody leaves a running vote.</summary>
public sealed class ExitVotingPopup : BasePopup<ExitVotingPopupConfiguration>
{
    [Expected] private Button _confirmExitButton = null!;
    [Expected] private Button _cancelButton = null!;

    protected override void OnCreated()
    {
        _confirmExitButton.OnClick += ConfirmExit;
        _cancelButton.OnClick += Hide;
    }

    /// <summary>
    /// Nothing of the configuration is shown; ConfirmExit reads it at the tap.
    /// </summary>
    protected override void OnConfigure(ExitVotingPopupConfiguration configuration) { }

    private void ConfirmExit()
    {
        // Read before Hide, which may end the showing at once and drop the configuration with it.
        // The action runs after the closing has begun, whereas Answer would run it before.
        var exit = Config?.ExitConfirmed;
        Hide();
        exit?.Invoke();
    }
}

/// <summary>The music of a video may not be used.</summary>
public sealed class CopyrightFailedPopup : BasePopup<CopyrightFailedPopupConfiguration>
{
    [Expected] private Button _close = null!;

    protected override void OnCreated() => _close.OnClick += Hide;

    protected override void OnConfigure(CopyrightFailedPopupConfiguration configuration) { }
}

/// <summary>Somebody from the user's address book has joined. It has a few looks, one of which is drawn by lot.</summary>
public sealed class ContactSignedUpPopup : InformationPopup<ContactSignedPopupConfiguration>
{
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _checkItOutButton = null!;
    [Expected] private Label _title = null!;
    [Expected] private Icon _popupImage = null!;
    [Expected] private Image _popupBackgroundImage = null!;
    [Expected] private ContactSignedUpLook[] _looks = [];

    protected override void OnCreated()
    {
        _closeButton.OnClick += Hide;
        _checkItOutButton.OnClick += () => Config?.OnCheckItOut?.Invoke();
    }

    protected override void OnConfigure(ContactSignedPopupConfiguration configuration)
    {
        base.OnConfigure(configuration);
        _title.Text = configuration.RichTextTitle ?? "";
        // Next gives 0 to Length - 1, so three looks yield 0, 1 or 2. At least one look has to be
        // set, since index 0 fails on an empty array.
        var look = _looks[Random.Shared.Next(_looks.Length)];
        (_popupImage.Symbol, _popupBackgroundImage.Color) = (look.Symbol, look.Color);
    }
}

/// <summary>
/// A pair that is applied as a whole, so a symbol never appears with another look's colour.
/// </summary>
public sealed class ContactSignedUpLook
{
    [Expected] public string Symbol { get; private set; } = "";

    [Expected] public Color Color { get; private set; }
}
