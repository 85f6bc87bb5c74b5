/*
 * Turns the login methods held by the provider into a badge count of 1 or 0. The count is taken at
 * construction and again on each LoginMethodsUpdated, and goes into one model that badge views
 * listen to until Dispose ends the updates.
 */
using UIManaging.Common;

namespace Modules.AccountVerification.LoginMethods;

/// <summary>Counts 1 while the user has no way to log in again.</summary>
public sealed class LoginMethodsNotificationBadgeDataProvider : INotificationBadgeDataProvider, IDisposable
{
    private readonly LoginMethodsProvider _loginMethodsProvider;

    public LoginMethodsNotificationBadgeDataProvider(LoginMethodsProvider loginMethodsProvider)
    {
        _loginMethodsProvider = loginMethodsProvider;
        NotificationBadgeModel = new NotificationBadgeModel(Count());
        _loginMethodsProvider.LoginMethodsUpdated += Refresh;
    }

    public NotificationBadgeModel NotificationBadgeModel { get; }

    public void Dispose() => _loginMethodsProvider.LoginMethodsUpdated -= Refresh;

    private void Refresh() => NotificationBadgeModel.NotificationCount = Count();

    /// <summary>
    /// All is true for an empty list, so without the Initialized check the badge would count 1
    /// before the server has answered.
    /// </summary>
    private int Count() => _loginMethodsProvider.Initialized && _loginMethodsProvider.LoginMethods.All(method => !method.IsLinked) ? 1 : 0;
}
