/*
 * Registers the SoundManager that stands in the scene with the container.
 */
using Modules.Sound;

namespace Installers;

internal sealed class SoundServicesBinder : IServiceBinder
{
    public void Bind(Container container) => container.Bind<SoundManager>().FromScene();
}
