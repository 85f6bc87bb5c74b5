/*
 * Drives ICharacterEditor directly, without opening the wardrobe page: it loads a character, picks
 * a shape and a shirt, undresses, puts on a hoodie and undoes the last two steps. Shirt and shape
 * must then be back.
 */
using Modules.KavomiUMA;

namespace Kavomi.Walk;

/// <summary>A colour variant needs another garment's bundle, which is long gone when its undressing is undone.</summary>
internal sealed class WardrobeUndoWalk : Walk
{
    private const long CHARACTER = 11, VARIANT_SHIRT = 11103, HOODIE = 11142, SHAPE = 3106;

    protected override void Run() => VisitAs("sunny", user =>
    {
        var (editor, helper) = (user.Get<ICharacterEditor>(), user.Get<AvatarHelper>());
        var character = user.Await(user.Get<IRavura>().GetCharacter(CHARACTER)).Model!;
        var avatar = user.Await(editor.CreateNewAvatar(character.GenderId))!;
        editor.SetTargetAvatar(avatar);
        user.Await(editor.LoadCharacter(character, null));
        // Counted only from here, after the character has loaded, so that loading is not taken for
        // an edit.
        var (changes, isBusy) = (0, false);
        editor.CharacterChanged += _ => changes++;
        helper.StartedProcessingAvatar += () => isBusy = true;
        helper.FinishedProcessingAvatar += () => isBusy = false;

        Edit(() => editor.ChangeWardrobeItem(SHAPE));
        Edit(() => editor.ChangeWardrobeItem(VARIANT_SHIRT));
        var shirt = avatar.Wardrobe["Shirts"].Name;
        Edit(() => editor.UndressCharacter());
        Edit(() => editor.ChangeWardrobeItem(HOODIE));
        // The first undo takes off the hoodie, the second reverts the undressing.
        Edit(() => editor.Undo());
        Edit(() => editor.Undo());

        Expect(avatar.Wardrobe.GetValueOrDefault("Shirts")?.Name == shirt, "the shirt back on");
        Expect(editor.AppliedWardrobeItems.Any(item => item.Wardrobe?.Id == SHAPE), "the chosen shape marked again");

        void Edit(Action edit)
        {
            // The count is read before the edit, as the event may come during the call.
            var before = changes;
            edit();
            user.WaitUntil(() => changes > before && !isBusy, "the end of the edit");
        }
    });
}
