/*
 * Sets Vfx and VfxId together so that they agree. Null for either argument throws before anything
 * is changed.
 */
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class VfxControllerExtensions
{
    public static void SetVfx(this VfxController controller, VfxInfo vfx)
    {
        ArgumentNullException.ThrowIfNull(controller);
        ArgumentNullException.ThrowIfNull(vfx);
        controller.Vfx = vfx;
        controller.VfxId = vfx.Id;
    }
}
