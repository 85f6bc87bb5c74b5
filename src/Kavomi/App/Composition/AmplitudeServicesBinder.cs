/*
 * Registers the analytics services. The settings are loaded while this runs and bound as an
 * instance, the services are bound by type, and AmplitudeEventSignal is declared on the
 * container's signals.
 */
using Engine.Injection;
using Modules.Amplitude;

namespace Installers;

internal static class AmplitudeServicesBinder
{
    public static void BindAmplitudeServices(Container container)
    {
        container.BindInstance(AnalyticsSettings.Load());
        container.Bind<SilentAnalyticsService>();
        container.Bind<ExperimentsFromSettings>();
        container.Bind<AmplitudeExperiment>();
        container.Bind<AmplitudeManager>();
        container.Bind<AmplitudeAssetEventLogger>();
        container.Signals.Declare<AmplitudeEventSignal>();
        container.Bind<AmplitudeEventSignalListener>();
        container.Bind<AppEventsAmplitudeEventSignalEmitter>();
    }
}
