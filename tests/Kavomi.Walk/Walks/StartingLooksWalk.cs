/*
 * Takes a new user through outfit, draft, publishing, portraits and a style battle, and checks in
 * three places that the character still wears something in each basic slot. Run does this twice,
 * once for a world without a style tab and once with one, and deletes the data in between so that
 * the second visit can sign up again. The steps of TryLook build on each other: PublishDraft opens
 * the draft that SaveDraftInNewOutfit stored. LookAtPortraits checks only that its pages open, and
 * leaves the looks to the pictures.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.PhotoBooth.Profile;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.ProfilePhotoEditing;
using UIManaging.Pages.PublishPage.Success;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>
/// Whoever has just signed up keeps his hair and clothes: in a new outfit, a draft that is opened again, its film, and a style battle.
/// </summary>
internal sealed class StartingLooksWalk : Walk
{
    /// <summary>
    /// Each of these must be filled; further slots are allowed.
    /// </summary>
    private static readonly string[] SLOTS = ["Hair", "Pants", "Shirts", "Shoes"];

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        Visit(user => TryLook(user, "Pebble Valley", null));
        DeleteData();
        Visit(user => TryLook(user, "Kavomi", "Masculine"));
    }

    private static void TryLook(User user, string world, string? look)
    {
        SignUpWalk.SignUpQuickly(user, world, look);
        SaveDraftInNewOutfit(user);
        PublishDraft(user);
        LookAtPortraits(user);
        DressForBattle(user);
    }

    private static void SaveDraftInNewOutfit(User user)
    {
        var editor = new EditorUser(user);
        editor.Open();
        user.Tap(Target.Named("Outfit"));
        user.Tap("New outfit");
        // The new user hasn't claimed the welcome gift yet, so it appears over the wardrobe and
        // has to be taken before a top can be chosen.
        user.WaitFor("A gift for you");
        user.Tap("Claim");
        user.Locate(Target.Named("Done"));
        user.WaitForData();
        new WardrobeUser(user).Browse("Tops");
        user.TakePicture("tops");
        // Remembered before the tap, so that a top he already wears isn't picked; that would put
        // on nothing new.
        var before = editor.Event.GetFirstCharacterController()!.GetUsedWardrobes();
        user.Tap<WardrobeUIItem>(
            tile => tile.Entity is WardrobeShortInfo { AssetOffer: null } top && !before.Any(item => item.Id == top.Id));
        // Both conditions are needed: the outfit record has to exist, and the change on the body
        // has to be over before "Done".
        user.WaitUntil(
            () => editor.Event.GetFirstCharacterController()!.Outfit is not null && !editor.Levels.IsChangingWardrobe, "another top");
        user.Tap(Target.Named("Done"));
        editor.WaitUntilReady();
        ExpectDressed(user, "the recording editor");
        editor.RecordTake();
        new PostRecordUser(user).OpenFromRecording();
        user.Tap("Next");
        user.WaitForPage(PageId.PublishPage);
        new PublishUser(user).FinishDescription();
        user.Tap("Draft");
        user.WaitForPage(PageId.UserProfile);
    }

    private static void PublishDraft(User user)
    {
        new PostRecordUser(user).OpenLatestDraft();
        user.TakePicture("draft");
        ExpectDressed(user, "the draft");
        user.Tap("Next");
        user.WaitForPage(PageId.PublishPage);
        var publish = new PublishUser(user);
        publish.FinishDescription();
        user.Tap(PublishUser.PublishButton);
        publish.SkipRating();
        // The film must belong to the success popup; a player that runs elsewhere doesn't count.
        user.WaitFor<MediaPlayer>(film => film.IsPlaying && film.GetComponentInParent<PublishSuccessPopup>() != null);
        user.TakePicture("film");
        user.Tap(Target.Named("Close"));
    }

    private static void DressForBattle(User user)
    {
        user.Pages!.MoveNext(new TasksPageArgs());
        user.Tap("Space picnic");
        user.Tap("Join the challenge");
        user.Tap("Use");
        user.Tap("Get dressed");
        new WardrobeUser(user).WaitUntilReady();
        // Saved without any change, so the check after it sees the clothes that the wardrobe
        // itself brought along.
        user.Tap(Target.Named("Save"));
        new PostRecordUser(user).WaitUntilReady();
        user.TakePicture("battle");
        ExpectDressed(user, "the battle");
    }

    private static void LookAtPortraits(User user)
    {
        user.Pages!.MoveNext(new HomePageArgs());
        user.WaitForPage(PageId.HomePage);
        // The portraits may still be rendering when the page is there, and TakePictureNow is given
        // this time instead of a condition.
        user.Watch(2);
        user.TakePictureNow("home");
        user.Pages!.MoveNext(new ProfilePhotoEditorPageArgs
        {
            Profile = user.Get<LocalUserDataHolder>().UserProfile, PhotoType = ProfilePhotoType.Profile,
        });
        user.WaitForPage(PageId.ProfilePhotoEditor);
        user.Locate(Target.Named("Shot"));
        user.Watch(1);
        user.TakePictureNow("photo-studio");
        // The bar with the create button is used next, so the walk returns to the home page
        // without taking a photo.
        user.GoBack();
        user.WaitForPage(PageId.HomePage);

        user.Tap<NavBarCreateButton>();
        user.Tap<CreateNewVideoMessageButton>();
        user.Tap("Use");
        user.WaitForPage(PageId.VideoMessage);
        user.Locate(Target.Named("Share"));
        user.Watch(1);
        user.TakePictureNow("message");
        user.PressEscape();
        user.WaitForPage(PageId.CreatePost);
    }

    private static void ExpectDressed(User user, string place)
    {
        // Single also demands that exactly one character is in the level; none or two would throw
        // here.
        var worn = user.Get<ILevelManager>().GetCurrentCharactersAssets().Single().Avatar!.Wardrobe;
        Expect(SLOTS.All(worn.ContainsKey), $"hair and clothes in {place}, not only {string.Join(", ", worn.Keys)}");
    }
}
