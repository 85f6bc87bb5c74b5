using Common;
using Engine.Device;
using Extensions;
using Modules.DeepLinking;
using Navigation.Core;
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
    [Inject] private PageManager _pageManager = null!;

    private readonly LatestAttempt _composing = new();
    private string _phoneNumber = "";

    public void Initialize(string phoneNumber)
    {
        if (phoneNumber != _phoneNumber) _button.ForgetWork();
        _phoneNumber = phoneNumber;
    }

    /// <summary>Who has been told that there is no link can ask for it again, and gets one message.</summary>
    protected override void OnCreated() => _button.OnClick += () =>
        _button.Run(() => Task.WhenAny(ComposeMessage(_phoneNumber), Task.Delay(InvitationLinkHandler.GENERATE_LINK_TIMEOUT)));

    private async Task ComposeMessage(string phoneNumber)
    {
        var (token, isStillHere) = (_composing.Begin(), _pageManager.RememberPlace());
        var link = await _invitationLinkHandler.GenerateLink(_localUser.IsStarCreator);
        if (link is null || token.IsCancellationRequested || !isStillHere()) return;

        MessageComposer.Current.Compose(phoneNumber, string.Format(InviteMessageFormat, link));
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
