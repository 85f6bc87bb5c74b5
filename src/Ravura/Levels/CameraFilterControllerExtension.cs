/*
 * Sets a filter and its variant on a controller, once the filter proves to have that variant.
 */
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class CameraFilterControllerExtension
{
    public static void SetCameraFilterVariant(this CameraFilterController controller, CameraFilterInfo filter, long variantId)
    {
        // A missing list gives null and throws too, before the controller is changed.
        if (filter.CameraFilterVariants?.Any(variant => variant.Id == variantId) != true)
        {
            throw new InvalidOperationException($"Filter {filter.Id} doesn't contain filter variant {variantId}");
        }

        controller.CameraFilter = filter;
        controller.CameraFilterVariantId = variantId;
    }
}
