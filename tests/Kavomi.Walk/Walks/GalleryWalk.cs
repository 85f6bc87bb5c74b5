/*
 * Takes the gallery through one session. Run hands the same User to the grid, the input fields,
 * the reward buttons and the widgets in turn. Each part starts from the screen that the one before
 * it left, so their order matters. Waiting for a text or its disappearance is how a step is
 * checked.
 */
using System.Numerics;
using Filtering;
using Kavomi.Gallery;
using UIManaging.Common;
using UIManaging.Common.InputFields;

namespace Kavomi.Walk;

/// <summary>Tries out the shared elements in the gallery, with finger, wheel and keys.</summary>
internal sealed class GalleryWalk : Walk
{
    protected override void Run() => Visit(user =>
    {
        user.Tap("Elements");
        UseGrid(user);
        UseFields(user);
        user.Tap("Level up");
        user.Tap("Coins");
        user.Tap("Hearts");
        user.Watch(0.5);
        user.TakePictureNow("rewards");
        user.WaitFor("350");
        user.WaitFor("85/100");
        user.Tap("Loaded");
        user.TakePicture("tiles");
        UseWidgets(user);
    }, "gallery");

    private static void UseGrid(User user)
    {
        user.WaitFor("8");
        user.TakePicture("grid");
        // 8 is there before the wheel turns, and 33 is waited for only after it.
        user.Finger.Scroll(user.Locate(Target.Of<GalleryGrid>()), -10);
        user.WaitFor("33");
        user.Tap("As a strip");
        user.Tap("Holidays");
        user.Drag("3", new Vector2(-500, 0));
        user.WaitFor("6");
        user.Drag(Target.Of<GalleryCarousel>(), new Vector2(-120, 0));
        user.TakePicture("strip-and-carousel");
    }

    private static void UseFields(User user)
    {
        user.Tap<EmailSpecializedInputField>();
        user.Type("Ann@Example.com");
        // The typed capitals must come back in lower case.
        user.WaitFor("ann@example.com");
        user.Tap<InvitationCodeSpecializedInputField>();
        user.Type("k4v");
        user.WaitFor("K");
        user.Watch(0.5);
        user.Tap<InvitationCodeSpecializedInputField>();
        user.WaitFor("Paste");
        user.TakePicture("credentials");
    }

    private static void UseWidgets(User user)
    {
        user.Locate(Target.Of<PostTypeSelectionPanel>());
        user.TakePicture("widgets");
        user.Tap<FilteringButton>();
        user.Tap("Gems");
        user.TakePicture("filters");
        user.Tap("Apply");
        user.Tap("Everyone");
        user.Tap("Only me");
        // "Only me" was just tapped as an option, so seeing it proves the choice only once the
        // question has gone.
        user.WaitUntilGone("Who can watch?");
        user.WaitFor("Only me");
    }
}
