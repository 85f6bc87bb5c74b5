/*
 * Shows the message of the day when the crew service announces one or a caller passes it to Show,
 * and remembers per user which text was closed.
 */
using Engine.Files;
using Modules.Crew;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.Chats;

/// <summary>The crew's message of the day above its chat. Once closed, it comes back only with another text.</summary>
public sealed class MOTDHandler : Component
{
    private const string MOTD_KEY = "Kavomi.Crews.MOTD";

    [Expected] private SceneObject _motdPanel = null!;
    [Expected] private Label _motdText = null!;

    [Inject] private CrewService _crewService = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    private string _lastMessage = "";

    public void Show(string? message)
    {
        _lastMessage = message ?? "";
        _motdText.Text = _lastMessage;
        // The closed text itself is stored, not a flag. After "Hi" was closed, "Hi" stays hidden
        // and "Hello" appears. Null or an empty text hides the panel.
        _motdPanel.SetActive(_lastMessage.Length > 0 && Preferences.Current.GetString(_localUser.KeyOf(MOTD_KEY)) != _lastMessage);
    }

    public void Close()
    {
        Preferences.Current.Set(_localUser.KeyOf(MOTD_KEY), _lastMessage);
        _motdPanel.SetActive(false);
    }

    protected override void OnCreated() => _crewService.MotDUpdated += Show;

    protected override void OnDestroyed() => _crewService.MotDUpdated -= Show;
}
