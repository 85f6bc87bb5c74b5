/*
 * Reads, sets and compares the visual effect of an event, held by the first controller of its
 * collection. It also links an effect to the body animation it belongs to, which counts only while
 * a character of the event plays that animation.
 */
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static partial class EventExtensions
{
    public static VfxController? GetVfxController(this Event ev)
    {
        ev.ThrowExceptionIfEventIsNull();
        return ev.VfxController?.FirstOrDefault();
    }

    public static void SetVfxController(this Event ev, VfxController? controller)
    {
        ev.ThrowExceptionIfEventIsNull();
        ev.VfxController = ev.VfxController.ReplaceWith(controller);
    }

    public static VfxInfo? GetVfx(this Event ev) => ev.GetVfxController()?.Vfx;

    /// <summary>
    /// Throws when there is no effect controller; attach one with SetVfxController first.
    /// </summary>
    public static void SetVfx(this Event ev, VfxInfo vfx) => Required(ev.GetVfxController()).SetVfx(vfx);

    /// <summary>
    /// True as soon as a controller is attached, even if its Vfx record is not set and GetVfx
    /// returns null.
    /// </summary>
    public static bool HasVfx(this Event ev) => ev.GetVfxController() is not null;

    public static bool HasTheSameVfx(this Event target, Event? compare)
    {
        ThrowExceptionIfEventIsNull(target);
        // Without an effect on the target the result is false, even when the other event has none
        // either.
        return target.GetVfx() is { } vfx && vfx.Id == compare?.GetVfx()?.Id;
    }

    /// <summary>Null too for an effect that was chosen without the body animation that it is made for.</summary>
    public static BodyAnimationAndVfxDto? GetAnimationOfVfx(this Event ev) =>
        ev.GetVfx()?.BodyAnimationAndVfx is { } link && ev.GetCharacterBodyAnimationControllersWithAnimationId(link.BodyAnimation.Id) is [_, ..]
            ? link
            : null;

    public static void RemoveVfx(this Event ev) => ev.SetVfxController(null);
}
