using Modules.FaceAndVoice.Face.Facade;

namespace Installers;

internal sealed class FaceTrackingBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<ARFaceManager>();
        container.Bind<ARCameraManager>();
        container.Bind<ArFaceSessionManager>();
    }
}
