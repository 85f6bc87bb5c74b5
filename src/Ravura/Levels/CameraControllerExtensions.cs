/*
 * Reads and changes a camera controller's settings, translating the look-at number to a bool and
 * back.
 */
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class CameraControllerExtensions
{
    private const int LOOK_AT_ON = 1;
    private const int LOOK_AT_OFF = 2;

    /// <summary>Whether the camera turns after the character.</summary>
    public static bool IsLookAtOn(this CameraController controller)
    {
        ArgumentNullException.ThrowIfNull(controller);
        // Any number but 1 counts as off, not only the 2 that SetLookAt writes.
        return controller.LookAtIndex == LOOK_AT_ON;
    }

    public static void SetLookAt(this CameraController controller, bool isOn)
    {
        ArgumentNullException.ThrowIfNull(controller);
        controller.LookAtIndex = isOn ? LOOK_AT_ON : LOOK_AT_OFF;
    }

    public static void SetAnimation(this CameraController controller, CameraAnimationFullInfo animation)
    {
        ArgumentNullException.ThrowIfNull(controller);
        ArgumentNullException.ThrowIfNull(animation);
        // Object and id are set together so that they name the same animation.
        controller.CameraAnimation = animation;
        controller.CameraAnimationId = animation.Id;
    }
}
