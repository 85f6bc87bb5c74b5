/*
 * Registers SoundManager, taken from the scene rather than constructed.
 */
using Engine.Injection;
using Modules.Sound;

namespace Installers;

internal static class SoundServicesBinder
{
    public static void BindSoundServices(Container container) => container.Bind<SoundManager>().FromScene();
}
