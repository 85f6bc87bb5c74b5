/*
 * Registers the analytics settings, services, event logger and signal classes with the container.
 * The settings file is read while Bind runs, so a missing file makes Bind itself fail.
 */
using Modules.Amplitude;

namespace Installers;

internal sealed class AmplitudeServicesBinder : IServiceBinder
{
    public void Bind(Container container)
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
