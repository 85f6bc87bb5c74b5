/*
 * Follows one outfit from trying it on to wearing it in a recorded take. The move and the camera
 * are noted before the wardrobe opens and compared after the purchase, as the wardrobe changes
 * both for its own view. The last part, SaveOneFavouriteAtATime, holds back a request through the
 * shared line to see how the button behaves while a save is under way.
 */
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Pages.UmaEditorPage.Ui;
using static Ravura.Models.ServerConstants.MetaData;

namespace Kavomi.Walk;

/// <summary>Gets up from a bench, puts a new outfit together in the recording editor, pays for it, and records a take in it.</summary>
internal sealed class NewOutfitWalk : Walk
{
    private readonly PoorLine _line = new();

    protected override void Run() => VisitAs("sunny", user =>
    {
        var editor = new EditorUser(user);
        editor.Open();
        // A sitting spot differs from standing ones in its animation, so there is a move worth
        // restoring. The spot must exist in the set, or First throws.
        var bench = editor.Event.GetSetLocation().GetSpawnPositions().First(spot => spot.MovementTypeId == SITTING_MOVEMENT_TYPE_ID);
        editor.Levels.ChangeCharacterSpawnPosition(bench, allowChangingAnimations: true);
        user.WaitUntil(() => editor.Event.CharacterSpawnPositionId == bench.Id && !editor.Levels.IsChangingAsset, "a seat");
        user.Watch(1);
        user.TakePictureNow("before");
        var camera = user.Get<ICameraSystem>();
        var angle = camera.GetCameraState();
        var move = editor.Event.GetFirstCharacterController()!.GetBodyAnimation()!.Id;
        OpenWardrobe(user);
        user.TakePictureNow("wardrobe");
        user.Tap(Target.Named("GoToHair"));
        user.Tap("Long");
        user.WaitForData();
        user.TakePictureNow("hair");
        user.Tap(Target.Named("GoToLooks"));
        user.WaitForData();
        user.Watch(1);
        user.TakePictureNow("looks");
        editor.ClosePanel();

        OpenWardrobe(user);
        user.Tap("Tops");
        // Takes an item that is both on offer and not yet owned; anything else would leave nothing
        // to pay for in the cart.
        user.Tap<WardrobeUIItem>(item => item is { IsOwned: false, Entity: WardrobeShortInfo { AssetOffer: not null } });
        user.WaitUntil(() => WearsPaidItem(editor) && !editor.Levels.IsChangingWardrobe, "the shirt on the character");
        user.Watch(1);
        user.TakePictureNow("tried-on");

        // Goes to the cart, leaves it without buying and goes there again, to show that closing it
        // keeps the outfit.
        user.Tap(Target.Named("Done"));
        user.Tap(Target.Named("CloseCart"));
        user.Tap(Target.Named("Done"));
        user.Locate(Target.Named("Buy"));
        user.TakePictureNow("cart");
        user.Tap(Target.Named("Buy"));
        editor.WaitUntilReady();

        var actor = editor.Event.GetFirstCharacterController()!;
        // An id above zero is taken as the sign that the outfit was saved, beyond merely being
        // worn.
        Expect(WearsPaidItem(editor) && actor.Outfit.Id > 0, "the shirt in a saved outfit");
        Expect(actor.GetBodyAnimation()!.Id == move, "the move from before the wardrobe");
        // Gives the camera time to settle before it is compared with the angle noted at the start.
        user.Watch(1);
        Expect(camera.GetCameraState().HasEqualRigValues(angle), "the camera from before the wardrobe");
        user.TakePictureNow("back-in-the-scene");
        editor.RecordTake();
        user.TakePictureNow("recorded");

        user.Tap(Target.Named("Outfit"));
        user.Tap("Recent");
        user.WaitFor(EditorUser.Cell(item => item.IsSelected && item.ItemId == actor.Outfit.Id));
        user.Watch(1);
        user.TakePictureNow("recent");
        editor.ClosePanel();
        SaveOneFavouriteAtATime(user);
    });

    private static bool WearsPaidItem(EditorUser editor) =>
        editor.Event.GetFirstCharacterController()!.GetUsedWardrobes().Any(item => item.AssetOffer is not null);

    private void SaveOneFavouriteAtATime(User user)
    {
        var favourite = Target.Named("Button").Inside(Target.Named("CreateOutfit"));
        OpenWardrobe(user);
        user.Tap(Target.Named("GoToLooks"));
        // Holds the POST whose address ends in /outfit, so the first save stays unfinished. "Stop
        // waiting" gives the screen back without ending that save, which is why the button must
        // stay locked.
        _line.Decide = PoorLine.For("POST .*/outfit$", Fate.Held);
        user.Tap(favourite);
        user.Tap("Stop waiting");
        user.WaitUntil(() => !CanTap(favourite), "one favourite at a time");
        user.TakePictureNow("saving-favourite");
        // The rule is removed before the held request is let go, so that nothing sent from then on
        // is held again.
        _line.Decide = null;
        _line.LetGo();
        user.WaitUntil(() => CanTap(favourite), "the end of the first one");
    }

    /// <summary>
    /// Gives false for a locked button, and also while no candidate or no Button component is
    /// found.
    /// </summary>
    private static bool CanTap(Target button) => button.Candidates.FirstOrDefault()?.GetComponent<Button>() is { CanInteract: true };

    private static void OpenWardrobe(User user)
    {
        user.Tap(Target.Named("Outfit"));
        user.Tap("New outfit");
        user.Locate(Target.Named("Done"));
        user.WaitForData();
        user.Watch(1);
    }
}
