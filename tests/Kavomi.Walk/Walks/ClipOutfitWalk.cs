/*
 * Records a clip, opens it in the clip editor and changes the character's clothes in the wardrobe
 * there. An overall is put on and then shorts, after which the earlier top has to be back; top and
 * shorts must then be found in the saved clip. A second visit to the wardrobe is left with Escape,
 * and the character has to be active in the clip again.
 */
using Engine.Avatars;
using Extensions;

namespace Kavomi.Walk;

/// <summary>Puts a new outfit together for a recorded clip, and tries an overall on the way to shorts.</summary>
internal sealed class ClipOutfitWalk : Walk
{
    /// <summary>
    /// Clothes are looked up by the character's gender ID; an ID without an entry throws.
    /// </summary>
    private static readonly Dictionary<long, (long Overall, long Shorts)> CLOTHES_BY_GENDER =
        new() { [1] = (10101, 12104), [2] = (10201, 12201), [4] = (10401, 12401) };

    protected override void Run() => VisitAs("sunny", user =>
    {
        var (recording, editor, wardrobe) = (new EditorUser(user), new PostRecordUser(user), new WardrobeUser(user));
        recording.Open();
        recording.RecordTake();
        editor.OpenFromRecording();
        OpenWardrobe();
        user.TakePictureNow("wardrobe");

        var (overall, shorts) = CLOTHES_BY_GENDER[wardrobe.Editor.GenderId];
        var top = FindTop();
        wardrobe.Browse("Clothes", "Outfits");
        wardrobe.ScrollTo(overall);
        wardrobe.PutOn(overall);
        user.TakePictureNow("overall");
        wardrobe.Browse("Bottoms");
        wardrobe.ScrollTo(shorts);
        wardrobe.PutOn(shorts);
        user.TakePictureNow("shorts");
        Expect(FindTop() == top, "the top that the overall had replaced");

        wardrobe.Save();
        editor.WaitUntilReady();
        user.TakePictureNow("dressed");
        // Intersect drops duplicates, so a count of 2 means that both IDs are worn.
        Expect(editor.Event.GetFirstCharacterController()!.GetUsedWardrobes().Select(item => item.Id).Intersect([top, shorts]).Count() == 2,
            "top and shorts in the clip");

        OpenWardrobe();
        user.PressEscape();
        editor.WaitUntilReady();
        user.TakePictureNow("back");
        Expect(editor.Levels.GetCurrentCharactersAssets().Single().IsActive, "the character in the clip");

        // Single throws unless exactly one "Shirts" item is worn, so this is asked before the
        // overall and after the shorts, not in between.
        long FindTop() => wardrobe.Editor.GetCharacterWardrobes().Single(item => item.GetSlotName() == "Shirts").Id;

        void OpenWardrobe()
        {
            user.Tap(Target.Named("Outfit"));
            user.Tap("New outfit");
            wardrobe.WaitUntilReady();
            user.Watch(1);
            Expect(Target.All<Avatar>().Count() == 1, "one figure in the wardrobe");
        }
    });
}
