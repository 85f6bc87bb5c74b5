/*
 * Registers what reports crashes and what reacts to errors of the log, among them ExceptionCatcher
 * on a new object.
 */
using Common.Exceptions;
using Modules.CrashReporting;
using UIManaging.Pages.Common.UserLoginManagement;

namespace Installers;

internal sealed class ErrorTrackingBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<LocalCrashReports>();
        container.Bind<CrashReportManager>();
        container.Bind<ErrorsManager>();
        container.Bind<ExceptionCatcher>().FromNewObject("ExceptionCatcher").Eager();
        container.Bind<ExceptionsAnalyticsService>();
        // Loaded while binding; CrashReportManager and ExceptionCatcher both depend on this data.
        container.BindInstance(IgnoredExceptionsData.Load());
    }
}
