using Common;
using Engine.Device;
using Modules.DeepLinking;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Common;

/// <summary>Writes a text message with the user's invitation link to one contact.</summary>
public sealed class InviteContactButton : Component
{
    private static string InviteMessageFormat => Terms.Current.Get("INVITE_MESSAGE_FORMAT");

    [Expected] private Button _button = null!;

    [Inject] private IInvitationLinkHandler _invitationLinkHandler = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    private string _phoneNumber = "";

    public void Initialize(string phoneNumber) => _phoneNumber = phoneNumber;

    protected override void OnCreated() => _button.OnClick += SendInvite;

    private async void SendInvite()
    {
        var phoneNumber = _phoneNumber;
        _button.Interactable = false;
        var generation = _invitationLinkHandler.GenerateLink(_localUser.IsStarCreator);
        await Task.WhenAny(generation, Task.Delay(InvitationLinkHandler.GENERATE_LINK_TIMEOUT));
        if (!IsDestroyed) _button.Interactable = true;
        if (await generation is { } link) MessageComposer.Current.Compose(phoneNumber, string.Format(InviteMessageFormat, link));
    }
}

/// <summary>Recommends the program, without an invitation of one's own.</summary>
public sealed class InviteButton : Component
{
    private static string InviteMessage => Terms.Current.Get("INVITE_MESSAGE");

    [Expected] private Button _button = null!;

    protected override void OnCreated() => _button.OnClick += () =>
        new ShareSheet().SetText(InviteMessage + OutsideLinks.Current.AppStore).Open();
}
