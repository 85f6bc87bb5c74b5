/*
 * Registers the services for login methods in the container, so that their constructor parameters
 * can be supplied from there.
 */
using Modules.AccountVerification;
using Modules.AccountVerification.LoginMethods;
using Modules.AccountVerification.Providers;
using UIManaging.Pages.AccountVerification;

namespace Installers;

internal sealed class AccountVerificationServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<AccountVerificationService>();
        // The handler that asks Google; LoginMethodUpdater takes an ICredentialsHandler and calls
        // it to link an identity.
        container.Bind<GoogleIdCredentialsHandler>();
        container.Bind<LoginMethodsProvider>().Eager();
        container.Bind<LoginMethodsNotificationBadgeDataProvider>();
        container.Bind<LoginMethodUpdater>();
        container.Bind<VerificationCodePageArgsFactory>();
        container.Bind<VerificationFlowProvider>();
        container.Bind<VerificationMethodUpdateEventHandler>();
    }
}
