/*
 * Registers the services around accounts, followers, contacts, invitations and sign-up with the
 * container, from which other classes have them injected. Nearly all are bound by type; the
 * profile fetcher is handed over as a finished object, and the lists of remote users go through
 * factories.
 */
using Common.ApplicationCore;
using Modules.AppsFlyerManaging;
using Modules.DeepLinking;
using Modules.Notifications;
using Modules.SignUp;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.FollowersManagement.Recommendations;
using UIManaging.Pages.Common.FollowersManagement.UserLists;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;
using UIManaging.Pages.ContactsPage;

namespace Installers;

internal sealed class UserServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<UserAccountManager>();
        container.Bind<LocalUserDataHolder>();
        // The entry context already holds this fetcher, so those who have it injected share its
        // answers and events, where a new one would start empty.
        container.BindInstance(AppEntryContext.Current.UserProfileFetcher);
        container.Bind<UserInitializationService>();
        container.Bind<CreatorScoreHelper>();
        container.Bind<NamedUsers>();
        // Takes the LocalUserDataHolder bound above, and keeps its downloaded profiles per
        // instance, so a second instance would not see them.
        container.Bind<UsersManager>();
        container.Bind<BlockedAccountsManager>();
        container.Bind<LocalUserFollowedList>().AsSelf();
        container.Bind<LocalUserFollowerList>().AsSelf();
        // Remote users can be many, so their lists are made on demand, unlike the two of the local
        // user.
        container.BindFactory<RemoteUserFollowedList.Factory>();
        container.BindFactory<RemoteUserFollowerList.Factory>();
        container.Bind<FollowersManager>();
        container.Bind<FollowRecommendationsListModelProvider>();
        container.Bind<Navigation.Bar.NavigationBarCounts>();
        container.Bind<ContactsProvider>();
        container.Bind<OneSignalManager>();
        container.Bind<AppsFlyerService>();
        container.Bind<AttributionClient>();
        container.Bind<InvitationLinkHandler>();
        container.Bind<InvitationCodeModel>();
        container.Bind<InviteeRewards>();
        container.Bind<SignUpService>();
        container.Bind<Modules.UserScenarios.Implementation.Onboarding.OnboardingProgress>();
        container.Bind<SignInService>();
    }
}
