/*
 * Registers CrewService in the container that injects it into the sidebar's classes.
 */
namespace Modules.Crew;

internal sealed class CrewServicesBinder : IServiceBinder
{
    public void Bind(Container container) => container.Bind<CrewService>();
}
