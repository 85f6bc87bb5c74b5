/*
 * Registers the services around the user's account and local data.
 */
using AppStart;
using Engine.Injection;
using Modules.SignUp;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;

namespace Installers;

internal static class UserServicesBinder
{
    public static void BindUserServices(Container container)
    {
        container.Bind<UserAccountManager>();
        container.Bind<LocalUserDataHolder>();
        // Read while binding, so AppEntryContext.Current must be there, with its fetcher, before
        // this runs.
        container.BindInstance(AppEntryContext.Current.UserProfileFetcher);
        container.Bind<UserInitializationService>();
    }
}
