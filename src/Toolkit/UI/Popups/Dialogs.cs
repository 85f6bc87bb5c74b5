/*
 * Puts a question with one or two answers and passes the choice on twice: OnYes or OnNo runs
 * first, then the popup closes with true or false as its result. The buttons are connected in
 * OnCreated but look up Config at the tap, so one connection serves each later configuration.
 * DialogPopup only fills in texts, while DialogDarkPopup also sets colours, hides a missing second
 * answer and lays the buttons out by their width. The classes at the end add no behaviour and only
 * give the generic ones concrete types.
 */
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Asks a question with two answers. Closing it in any other way says no.</summary>
public abstract class DialogPopup<TConfiguration> : InformationPopup<TConfiguration> where TConfiguration : DialogPopupConfiguration
{
    [Expected] private Button _yesButton = null!;
    [Optional] private Label? _yesButtonText;
    [Optional] private Button? _noButton;
    [Optional] private Label? _noButtonText;
    [Optional] private Button? _overlayButton;
    [Optional] private Button? _closeButton;

    protected override void OnCreated()
    {
        _yesButton.OnClick += () => Answer(Config?.OnYes, true);
        // The overlay and the close button count as no. A plain Hide(), by contrast, runs neither
        // action and closes with null.
        foreach (var button in new[] { _noButton, _overlayButton, _closeButton })
        {
            if (button != null) button.OnClick += () => Answer(Config?.OnNo, false);
        }
    }

    protected override void OnConfigure(TConfiguration configuration)
    {
        base.OnConfigure(configuration);
        _yesButtonText.SetTextOrTerm(configuration.YesButtonText);
        _noButtonText.SetTextOrTerm(configuration.NoButtonText);
    }
}

/// <summary>A dialog whose second answer may be missing, and whose first can warn in red.</summary>
public abstract class DialogDarkPopup<TConfiguration> : DescriptionPopup<TConfiguration> where TConfiguration : DialogDarkPopupConfiguration
{
    /// <summary>What has room in half a dialog.</summary>
    private const float WIDEST_ANSWER_BESIDE_ANOTHER = 320f;

    [Expected] private Button _yesButton = null!;
    [Optional] private Label? _yesButtonText;
    [Expected] private Button _noButton = null!;
    [Optional] private Label? _noButtonText;
    [Optional] private Button? _overlayButton;
    [Expected] private Image _bodyRect = null!;
    [Optional] private RowLayout? _answersBeside;
    [Optional] private ColumnLayout? _answersBelow;
    [Optional] private Color _textDefaultColor = Color.WHITE;
    [Optional] private Color _textRedColor = Color.WHITE;

    /// <summary>
    /// Taken from the body before a configuration recolours it, so that one without
    /// CustomBackgroundColor gets the layout's colour back.
    /// </summary>
    private Color _backgroundDefaultColor;

    /// <summary>
    /// Follows the state that OnConfigure gives the second button; with two answers it is null, and
    /// Enter has nothing to press.
    /// </summary>
    internal override Button? OnlyAnswer => _noButton.SceneObject.IsActive ? null : _yesButton;

    protected override void OnCreated()
    {
        _backgroundDefaultColor = _bodyRect.Color;
        _yesButton.OnClick += () => Answer(Config?.OnYes, true);
        _noButton.OnClick += () => Answer(Config?.OnNo, false);
        if (_overlayButton != null) _overlayButton.OnClick += () => Answer(Config?.OnNo, false);
    }

    protected override void OnConfigure(TConfiguration configuration)
    {
        base.OnConfigure(configuration);
        _bodyRect.Color = configuration.CustomBackgroundColor is { } color ? (Color)color : _backgroundDefaultColor;
        if (_yesButtonText != null)
        {
            _yesButtonText.Text = configuration.YesButtonText ?? "";
            _yesButtonText.Color = configuration.YesButtonSetTextColorRed ? _textRedColor : _textDefaultColor;
        }

        Look.Current.Apply(_yesButton.SceneObject, configuration.YesButtonSetTextColorRed ? "warning-answer" : "main-answer");

        _noButton.SceneObject.SetActive(!string.IsNullOrEmpty(configuration.NoButtonText));
        if (_noButtonText != null) _noButtonText.Text = configuration.NoButtonText ?? "";
        // Comes last because it measures the texts and checks whether the second button is active.
        ArrangeAnswers();
    }

    /// <summary>Side by side, or below each other where one is too long for that, as it often is in other languages.</summary>
    private void ArrangeAnswers()
    {
        if (_answersBeside == null || _answersBelow == null) return;

        // A missing label compares as null, which counts as not too long. Widths of 350 and 100 go
        // below each other, exactly 320 stays beside, and a single answer keeps the row even at
        // 500.
        var areLong = _noButton.SceneObject.IsActive
            && (_yesButtonText?.GetPreferredSize().X > WIDEST_ANSWER_BESIDE_ANOTHER
                || _noButtonText?.GetPreferredSize().X > WIDEST_ANSWER_BESIDE_ANOTHER);
        (_answersBeside.Enabled, _answersBelow.Enabled) = (!areLong, areLong);
        // The first answer leads the column but ends the row.
        if (areLong) _yesButton.Transform.SetAsFirstSibling();
        else _yesButton.Transform.SetAsLastSibling();
    }
}

public class DialogPopup : DialogPopup<DialogPopupConfiguration>;

/// <summary>Asks for the address book.</summary>
public sealed class ContactPermissionPopup : DialogPopup<DialogPopupConfiguration>;

public sealed class NotificationsPermissionPopup : DialogPopup<DialogPopupConfiguration>;

public sealed class PhoneCallPermissionPopup : DialogPopup<DialogPopupConfiguration>;

public class DialogDarkPopup : DialogDarkPopup<DialogDarkPopupConfiguration>;
