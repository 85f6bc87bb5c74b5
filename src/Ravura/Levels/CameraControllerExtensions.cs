using Models;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class CameraControllerExtensions
{
    public static void SetAnimation(this CameraController controller, CameraAnimationFullInfo animation)
    {
        ArgumentNullException.ThrowIfNull(controller);
        ArgumentNullException.ThrowIfNull(animation);
        controller.CameraAnimation = animation;
        controller.CameraAnimationId = animation.Id;
    }
}
