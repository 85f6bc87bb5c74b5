/*
 * Takes the three AR parts from the scene and binds one session manager, chosen by whether the
 * device uses ArFace.
 */
using Common;
using Modules.FaceAndVoice.Face.Facade;

namespace Installers;

internal sealed class FaceTrackingBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<ARSession>().FromScene();
        container.Bind<ARCameraManager>().FromScene();
        container.Bind<ARFaceManager>().FromScene();
        if (DeviceInformationHelper.DeviceUsesArFace()) container.Bind<ArFaceSessionManager>();
        else container.Bind<NoTrueDepthARSessionManager>();
    }
}
