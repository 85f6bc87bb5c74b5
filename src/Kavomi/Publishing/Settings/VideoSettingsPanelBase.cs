using UIManaging.Common.InputFields;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.PublishPage;

/// <summary>A sheet with the choices for one way of publishing, among them the chats and users that the video is sent to.</summary>
public abstract class VideoSettingsPanelBase : Component
{
    [Expected] private Sheet _sheet = null!;
    [Expected] private SendDestinationSelectionButton _sendDestinationButton = null!;

    public event Action<ShareDestinationData>? DestinationSelected
    {
        add => _sendDestinationButton.DestinationsSelected += value;
        remove => _sendDestinationButton.DestinationsSelected -= value;
    }

    /// <summary>Raised at each choice, as soon as it is made.</summary>
    public event Action? Changed;

    public ShareDestinationData? ShareDestinationData
    {
        get => _sendDestinationButton.Destinations;
        set => _sendDestinationButton.Destinations = value;
    }

    public bool HasDestinations => ShareDestinationData is { HasAny: true };

    public void Show() => _sheet.Open();

    public void Hide() => _sheet.Close();

    /// <summary>Ends when the user has chosen or cancelled.</summary>
    public Task OpenSendDestinationSelection() => _sendDestinationButton.OpenSelectionPopup();

    protected override void OnCreated() => _sendDestinationButton.DestinationsSelected += _ => ReportChange();

    protected void ReportChange() => Changed?.Invoke();
}

public sealed class VideoMessageSettingsPanel : VideoSettingsPanelBase
{
    [Expected] private TextField _messageInput = null!;

    public string Message { get => RichInputFieldUtils.ToPublishedText(_messageInput.Text); set => _messageInput.Text = value; }

    protected override void OnCreated()
    {
        base.OnCreated();
        _messageInput.OnValueChanged += _ => ReportChange();
    }
}
