/*
 * Follows one friend through filming, draft and publishing while a second device, logged in as
 * robin, takes away first access, then the character, then the account. Run holds the order of
 * events, and the other methods each do one stretch of it on the shared users in the fields, which
 * are set before anything else. FilmWith returns the character's id, by which the draft is later
 * checked, since robin himself can't be asked any more.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.LevelEditor.Selection;

namespace Kavomi.Walk;

/// <summary>
/// Films with a friend who deletes his character before the take is saved, and his account while it is a draft. He acts on there: the draft
/// can be opened, dressed, previewed and published. Before that he locks the character while it is listed, and can't be chosen any more.
/// </summary>
internal sealed class AbsentFriendWalk : Walk
{
    private User _user = null!;
    private EditorUser _editor = null!;
    private PostRecordUser _clips = null!;

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _editor, _clips) = (user, new EditorUser(user), new PostRecordUser(user));
        var friend = OpenOtherDevice(user, "robin");
        var disguise = Guise.PutOnAsync(friend);
        user.WaitUntil(() => disguise.IsCompleted, "a friend from the same world");

        _editor.Open();
        ChooseWhoIsLocked("robin", friend);
        // Kept because it is needed twice: to delete the character now, and to find it in the
        // draft once the account is gone.
        var character = FilmWith("robin");
        Expect(user.Await(friend.DeleteCharacter(character)).IsSuccess, "that robin can delete the character");
        _clips.OpenFromRecording();
        user.Tap("Next");
        Publish("unsaved");
        user.Tap("Draft");
        user.WaitForPage(PageId.UserProfile);

        Expect(user.Await(friend.DeleteMyAccount()).IsSuccess, "that robin can delete the account");
        _clips.OpenLatestDraft();
        Expect(_clips.Event.GetUniqueCharacterIds().Contains(character), "robin in the draft");
        user.TakePicture("draft");
        DressFriend();
        user.Tap("Preview");
        // Waits for the start first. Without that, the wait for the end could be over before the
        // preview has begun.
        user.WaitUntil(() => _clips.Levels.IsRunningLevelPreview, "the preview");
        user.WaitUntil(() => !_clips.Levels.IsRunningLevelPreview, "the end of the preview");
        _clips.WaitUntilReady();
        user.Tap("Next");
        Publish("draft");
        var video = new PublishUser(user).WaitForVideo(() => user.Tap(PublishUser.PublishButton));
        Expect(video.CharactersCount == 2, "both in the video");
        // Sunny may be tagged, robin may not. A list without any tags passes too.
        Expect(video.TaggedGroups.TrueForAll(person => person.GroupNickname == "sunny"), "nobody's name who is gone");
    });

    /// <summary>The open list still offers him.</summary>
    private void ChooseWhoIsLocked(string name, IRavura friend)
    {
        // The list must be open and scrolled to the friend before he locks the character, so that
        // the cell tapped afterwards still comes from the time when it was allowed. The error is
        // announced before the tap that causes it. At the end access is given back, because
        // FilmWith needs the same character.
        var listed = EditorUser.Cell(name);
        _user.Tap("Cast");
        _user.Tap("Friends");
        _editor.ScrollToFriend(listed);
        _user.ExpectErrors("This character is private");
        _user.Await(friend.UpdateCharacterAccess(CharacterAccess.Private));
        _user.Tap(listed);
        _user.WaitFor($"User {name} doesn't allow anyone to use their character");
        _user.TakePicture("refused");
        Expect(!_user.Sees(EditorUser.Cell(item => item is AssetSelectionCharacterModel { HasAccess: true } && item.DisplayName == name)),
            "that he is no longer offered");
        _user.Await(friend.UpdateCharacterAccess(CharacterAccess.ForFriends));
        _editor.ClosePanel();
    }

    private long FilmWith(string name)
    {
        _user.Tap("Cast");
        _user.Tap("Friends");
        _user.Tap(Target.Named("Expand"));
        _user.Tap<InputField>();
        _user.Type(name);
        // Waits until no cell of the unfiltered list is left, so that the tap below can't meet one
        // that is about to be replaced.
        _user.WaitUntil(() => Target.All<AssetSelectionItemView>().All(cell => cell.ContextData?.DisplayName == name), "the search");
        _user.Tap<AssetSelectionItemView>(cell => cell.ContextData?.DisplayName == name);
        // Two are the user's own character and the friend. The count alone isn't enough, as assets
        // may still be loading when recording starts.
        _user.WaitUntil(() => _editor.Event.CharactersCount() == 2 && !_editor.Levels.IsLoadingAssets(), "the friend");
        _user.TakePictureNow("cast");
        _editor.CloseSheet();
        _editor.ClosePanel();
        _editor.RecordTake();
        // The friend joined last, so his id is taken from the end of the list.
        return _editor.Levels.GetLastEvent()!.GetUniqueCharacterIds()[^1];
    }

    private void DressFriend()
    {
        var friend = _clips.Event.GetCharacterController(1)!;
        // Read before the change, as the same controller holds the new outfit afterwards.
        var former = friend.OutfitId;
        _user.Tap(Target.Named("Outfit"));
        // The wardrobe dresses whoever is selected, so the button is found by the friend's own
        // sequence number.
        _user.Tap<CharacterSwitchButton>(button => button.TargetSequenceNumber == friend.ControllerSequenceNumber);
        _user.Tap("New outfit");
        var wardrobe = new WardrobeUser(_user);
        wardrobe.WaitUntilReady();
        wardrobe.Browse("Clothes", "Bottoms");
        wardrobe.PutOn(wardrobe.Trousers);
        wardrobe.Save();
        _clips.WaitUntilReady();
        Expect(friend.OutfitId != former, "the friend in other clothes");
        _user.TakePicture("dressed");
    }

    /// <summary>
    /// Goes only as far as the finished description. Whether the publish button is tapped is left
    /// to the caller, which does so for the draft alone.
    /// </summary>
    private void Publish(string picture)
    {
        _user.WaitForPage(PageId.PublishPage);
        new PublishUser(_user).FinishDescription();
        _user.TakePicture($"publish-{picture}");
    }
}
