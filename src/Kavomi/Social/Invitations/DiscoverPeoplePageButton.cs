using Common;
using Engine.Files;
using Modules.DeepLinking;
using Navigation.Core;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.ContactsPage;
using UIManaging.Pages.UserProfile;

namespace UIManaging.Pages.DiscoverPeoplePage;

/// <summary>Leads to the page on which the user finds and invites people. A dot says that something new waits there.</summary>
public sealed class DiscoverPeoplePageButton : Component
{
    [Expected] private Button _button = null!;
    [Expected] private SceneObject _dotIndicator = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private InvitationCodeModel _invitationCodeModel = null!;
    [Inject] private PageManager _pageManager = null!;

    protected override void OnCreated() => _button.OnClick += () =>
    {
        if (_localUser.IsStarCreator) _pageManager.MoveNext(new StarCreatorDiscoverPeoplePageArgs());
        else _pageManager.MoveNext(new DiscoverPeoplePageArgs());
    };

    protected override void OnEnabled() => RefreshDot();

    /// <summary>The page then shows the same friends that the dot has promised.</summary>
    private async void RefreshDot()
    {
        await _invitationCodeModel.GetInvitationCodeAsync();
        if (IsDestroyed || _localUser.IsStarCreator) return;

        var isFirstTime = Preferences.Current.GetInt(Constants.DotIndicators.Invite) == 0;
        _dotIndicator.SetActive(isFirstTime || _invitationCodeModel.InvitationCode?.InviteGroups is { Count: > 0 });
    }
}

public sealed class ContactsPageButton() : OpenPageButton(() => new ContactsPageArgs());
