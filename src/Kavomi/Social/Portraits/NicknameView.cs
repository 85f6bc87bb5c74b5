/*
 * Displays a nickname with an optional notification mark, and passes taps to the callback of
 * whichever model is set at that moment.
 */
namespace UIManaging.Common.Portraits;

public sealed class NicknameModel
{
    public string? Nickname { get; set; }

    public bool ShowNotificationMark { get; set; }

    public Action? OnClicked { get; set; }
}

/// <summary>A user's name that can be tapped.</summary>
public class NicknameView : BaseContextDataView<NicknameModel>
{
    [Expected] private Label _nicknameText = null!;
    [Expected] private Button _button = null!;
    [Optional] private SceneObject? _notificationMark;

    protected override void OnCreated() => _button.OnClick += () => ContextData?.OnClicked?.Invoke();

    protected override void OnInitialized()
    {
        // Nicknames are shown literally, so tags typed into one don't format the label.
        _nicknameText.IsRich = false;
        // Null and empty names both get the visible substitute.
        _nicknameText.Text = string.IsNullOrEmpty(ContextData!.Nickname) ? "<NameIsNull>" : ContextData.Nickname;
        _notificationMark?.SetActive(ContextData.ShowNotificationMark);
    }

    protected override void BeforeCleanup() => _nicknameText.Text = "";
}
