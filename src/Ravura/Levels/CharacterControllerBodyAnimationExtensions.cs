/*
 * Sets and reads the body animation of a character's controller, keeping object and id in step.
 */
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class CharacterControllerBodyAnimationExtensions
{
    public static void SetBodyAnimation(this CharacterControllerBodyAnimation controller, BodyAnimationInfo bodyAnimation)
    {
        ArgumentNullException.ThrowIfNull(controller);
        ArgumentNullException.ThrowIfNull(bodyAnimation);
        controller.BodyAnimation = bodyAnimation;
        controller.BodyAnimationId = bodyAnimation.Id;
    }

    public static BodyAnimationInfo GetBodyAnimation(this CharacterControllerBodyAnimation controller)
    {
        ArgumentNullException.ThrowIfNull(controller);
        // Returns the object as it stands; an id set without it isn't looked up.
        return controller.BodyAnimation;
    }
}
