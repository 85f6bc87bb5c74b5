using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Tells something that the user confirms.</summary>
public class AlertPopup : InformationPopup<AlertPopupConfiguration>
{
    [Optional] private Label? _title;
    [Expected] private Button _button = null!;
    [Optional] private Label? _buttonText;

    internal override Button OnlyAnswer => _button;

    protected override void OnCreated() => _button.OnClick += Confirm;

    protected override void OnConfigure(AlertPopupConfiguration configuration)
    {
        base.OnConfigure(configuration);
        if (_title != null) _title.Text = configuration.Title ?? "";
        if (_buttonText != null) _buttonText.Text = configuration.ConfirmButtonText ?? Terms.Current.Get("POPUP_OK");
    }

    private void Confirm() => Answer(Config?.OnConfirm);
}

/// <summary>An alert about something that has gone wrong, or costs something.</summary>
public sealed class AlertWithTitlePopup : AlertPopup;

/// <summary>An alert that can also be put aside.</summary>
public sealed class FilesInconsistencyPopup : AlertPopup
{
    [Expected] private Button _closeButton = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _closeButton.OnClick += Hide;
    }
}
