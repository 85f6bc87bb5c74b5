/*
 * Reads and changes the camera of an event, which is split into a camera controller for the
 * animation and a camera filter controller for the filter. Both are fetched as the first of their
 * collection and stored through ReplaceWith. Getters with a nullable result mostly give null when
 * the controller is missing, while those that go through Required throw.
 */
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static partial class EventExtensions
{
    public static CameraController? GetCameraController(this Event ev)
    {
        ev.ThrowExceptionIfEventIsNull();
        return ev.CameraController?.FirstOrDefault();
    }

    /// <summary>
    /// Null removes the camera controller and leaves an empty collection.
    /// </summary>
    public static void SetCameraController(this Event ev, CameraController? controller)
    {
        ev.ThrowExceptionIfEventIsNull();
        ev.CameraController = ev.CameraController.ReplaceWith(controller);
    }

    /// <summary>
    /// Needs a camera controller, as none is created here.
    /// </summary>
    public static void SetCameraAnimation(this Event ev, CameraAnimationFullInfo animation) =>
        ev.GetCameraController()!.SetAnimation(animation);

    public static CameraAnimationFullInfo? GetCameraAnimation(this Event ev) => ev.GetCameraController()?.CameraAnimation;

    public static long? GetCameraAnimationId(this Event ev) => ev.GetCameraController()?.CameraAnimationId;

    /// <summary>
    /// Throws InvalidOperationException without a camera controller, unlike GetCameraAnimationId,
    /// which returns null.
    /// </summary>
    public static long GetCameraAnimationTemplateId(this Event ev) => Required(ev.GetCameraController()).CameraAnimationTemplateId;

    public static int GetCameraAnimationTemplateSpeed(this Event ev) => Required(ev.GetCameraController()).TemplateSpeed;

    public static int GetCameraAnimationNoiseIndex(this Event ev) => Required(ev.GetCameraController()).CameraNoiseSettingsIndex;

    public static CameraFilterController? GetCameraFilterController(this Event ev)
    {
        ev.ThrowExceptionIfEventIsNull();
        return ev.CameraFilterController?.FirstOrDefault();
    }

    public static void SetCameraFilterController(this Event ev, CameraFilterController? controller)
    {
        ev.ThrowExceptionIfEventIsNull();
        ev.CameraFilterController = ev.CameraFilterController.ReplaceWith(controller);
    }

    public static CameraFilterInfo? GetCameraFilter(this Event ev) => ev.GetCameraFilterController()?.CameraFilter;

    public static CameraFilterVariantInfo? GetCameraFilterVariant(this Event ev) => ev.GetCameraFilterController()?.CameraFilterVariant;

    /// <summary>
    /// Null means that the filter controller has no value; a missing filter controller throws.
    /// </summary>
    public static int? GetCameraFilterValue(this Event ev) => Required(ev.GetCameraFilterController()).CameraFilterValue;

    /// <summary>
    /// Goes by the presence of the controller, not of its CameraFilter record.
    /// </summary>
    public static bool HasCameraFilter(this Event ev) => ev.GetCameraFilterController() is not null;

    public static void SetCameraFilter(this Event ev, CameraFilterInfo filter, long variantId)
    {
        var controller = ev.GetCameraFilterController() ?? new CameraFilterController();
        controller.SetCameraFilterVariant(filter, variantId);
        // True only for the controller created above. One that was already attached has been
        // changed in place and keeps its other settings.
        if (!ev.HasCameraFilter()) ev.SetCameraFilterController(controller);
    }

    /// <summary>
    /// Drops the whole filter controller, so the filter value and variant go with it.
    /// </summary>
    public static void RemoveCameraFilter(this Event ev) => ev.SetCameraFilterController(null);
}
