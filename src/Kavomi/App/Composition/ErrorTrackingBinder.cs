/*
 * Binds error reporting. ExceptionCatcher gets a new object of its own and is marked eager, and
 * the list of ignored exceptions is loaded during the call.
 */
using AppStart;
using Common.Exceptions;
using Engine.Injection;
using Modules.CrashReporting;

namespace Installers;

internal static class ErrorTrackingBinder
{
    public static void BindErrorTracking(Container container)
    {
        container.Bind<LocalCrashReports>();
        container.Bind<CrashReportManager>();
        container.Bind<ErrorsManager>();
        container.Bind<ExceptionCatcher>().FromNewObject("ExceptionCatcher").Eager();
        container.Bind<ExceptionsAnalyticsService>();
        container.BindInstance(IgnoredExceptionsData.Load());
    }
}
