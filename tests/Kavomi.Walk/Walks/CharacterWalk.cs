/*
 * Takes a character through the wardrobe, the shop, the selfie camera and the photo studio, and
 * finally looks for the bought shirt in the level editor. Run stores the user and the wardrobe in
 * fields that the steps share, then calls the steps in an order they depend on. Dress leaves the
 * unpaid shirt on, BuyAndSave pays for it, and SeeItInTheLevelEditor checks it. The camera set up
 * in MakeOneFromSelfie also serves ChooseHowToStart. The server is stopped twice, to see a failed
 * purchase and a failed selfie.
 */
using System.Numerics;
using Common.ShoppingCart;
using Engine.Device;
using Engine.Files;
using Extensions;
using Kavomi.Phone;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.AvatarPage;
using UIManaging.Pages.CharacterStyleSelection;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>Changes, buys for, saves and renames the main character, makes another from a selfie, and takes a profile photo.</summary>
internal sealed class CharacterWalk : Walk
{
    /// <summary>
    /// Ids in the sample world. They go through CutOf first, and its result is what the steps
    /// choose, put on and look for.
    /// </summary>
    private const long ROUND_FACE = 3201, SHIRT = 11225, SPACESUIT = 10202;
    /// <summary>
    /// Has to match the spacesuit's price, since WantMoreThanGemsPay leaves the user one gem short
    /// of it.
    /// </summary>
    private const int GEMS_FOR_SPACESUIT = 12;
    /// <summary>
    /// PRICE is what the shirt costs in coins and has to match the sample world; MOST_SWIPES keeps
    /// the search for the selfie entry from going on forever.
    /// </summary>
    private const int PRICE = 30, MOST_SWIPES = 12;

    private User _user = null!;
    private WardrobeUser _wardrobe = null!;
    /// <summary>
    /// The shirt's id for this character, set in Dress and compared in the last step.
    /// </summary>
    private long _shirt;

    private CharacterManager Characters => _user.Get<CharacterManager>();

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _wardrobe) = (user, new WardrobeUser(user));
        _wardrobe.OpenFromFeed();
        Shape();
        Dress();
        BuyAndSave();
        Rename();
        MakeOneFromSelfie();
        ChooseHowToStart();
        TakeProfilePhoto();
        SeeItInTheLevelEditor();
    });

    private void Shape()
    {
        _user.TakePicture("editor");
        _wardrobe.Browse("Build");
        _user.Drag(Target.Of<AdjustmentItemWithSlider>().At(0), new Vector2(300, 0));
        // The slider's effect is read from the character's values, not from the slider, so this
        // shows that the drag reached the character.
        _user.WaitUntil(() => _wardrobe.Editor.GetDNAValues()["weight"] > 0.6f, "more weight");
        _user.TakePicture("sliders");
        _wardrobe.Browse("Face");
        _wardrobe.Choose(_wardrobe.CutOf(ROUND_FACE));
        _user.WaitUntil(() => _wardrobe.Editor.GetDNAValues()["faceWidth"] > 0.8f, "a round face");
        _wardrobe.Browse("Hair");
        _user.Tap(Target.Named("AllColors"));
        _user.Tap(Target.Of<ColorItem>().Inside(Target.Of<ColorsHolder>()).At(10));
        _user.TakePicture("colours");
        _user.Tap("Done");
    }

    private void Dress()
    {
        _wardrobe.Browse("Clothes", "Bottoms");
        _wardrobe.PutOn(_wardrobe.Trousers);
        _user.Tap(Target.Of<ColorItem>().At(3));
        // An alpha above 0 is taken as the sign that a dye has been applied.
        _user.WaitUntil(() => _wardrobe.Editor.GetColors()["Pants dye"].A > 0, "dyed trousers");
        _user.TakePicture("dyed");
        // Runs before the outfit is saved and the shirt put on; it ends with the trousers back on,
        // so the spacesuit gets into neither the outfit nor the cart.
        WantMoreThanGemsPay();
        SaveOutfit();
        _wardrobe.Browse("Clothes", "Collections");
        _shirt = _wardrobe.CutOf(SHIRT);
        if (!_user.Sees(WardrobeUser.TileOf(_shirt))) _wardrobe.Browse("Tops"); // Pebbles have other collections
        _wardrobe.ScrollTo(_shirt);
        _wardrobe.PutOn(_shirt);
        _user.TakePicture("tried-on");
        _user.Tap(Target.Named("Equipped"));
        _user.WaitForData();
        _user.TakePicture("equipped");
        _user.PressEscape();
    }

    private void WantMoreThanGemsPay()
    {
        var me = _user.Get<LocalUserDataHolder>();
        _wardrobe.Browse("Outfits");
        _wardrobe.PutOn(_wardrobe.CutOf(SPACESUIT));
        // Sets the balance to 11 whatever it was: with 50 gems it adds 12 - 1 - 50 = -39.
        me.AddHardCurrency(GEMS_FOR_SPACESUIT - 1 - me.UserBalance.HardCurrencyAmount);
        _user.Tap(Target.Named("Buy").Inside(Target.Of<WardrobeUIItem>()));
        _user.Tap("Confirm");
        _user.WaitFor("Not enough funds");
        _user.PressEscape();
        // Fetches the real balance again, as the one above was changed by hand. ContinueWith
        // yields a task with a result for Await.
        _user.Await(me.UpdateBalance().ContinueWith(_ => true));
        _user.Tap(Target.Named("Undo"));
        _user.WaitUntil(() => _wardrobe.Wears(_wardrobe.Trousers), "the trousers instead of the spacesuit");
    }

    private void SaveOutfit()
    {
        var outfits = _user.Get<IRavura>().GetOutfitListAsync(50, 0, _wardrobe.Editor.GenderId, SaveOutfitMethod.Manual);
        // The ids known before the new outfit is made; the tile awaited below has to show one that
        // isn't among them.
        var former = _user.Await(outfits).Models.Select(outfit => outfit.Id).ToArray();
        _wardrobe.Browse("Looks");
        _user.Tap(Target.Named("CreateOutfit"));
        _user.WaitFor<WardrobeUIItem>(tile => tile.Entity is OutfitShortInfo outfit && !former.Contains(outfit.Id));
    }

    private void BuyAndSave()
    {
        // Both are taken before the first attempt, so that the checks at the end cover the failed
        // purchase as well.
        var (coins, photo) = (_user.Coins, FindProfilePhoto());
        _user.Tap(Target.Named("Save"));
        _user.WaitForData();
        _user.TakePicture("cart");
        _user.ExpectErrors("Connection refused", "Failed to save outfit");
        // The purchase fails without a server, and the user has to be told; after that the same
        // cart is bought again.
        _wardrobe.TapWithoutServer(Target.Named("Buy").Inside(Target.Of<ShoppingCart>()), Target.Containing("could not be saved"));
        _user.Tap("OK");
        _user.Tap(Target.Named("Save"));
        _user.Tap(Target.Named("Buy").Inside(Target.Of<ShoppingCart>()));
        _user.WaitForPage(PageId.UserProfile);
        // The failed attempt must not cost anything: from 100 coins 70 have to be left, and 40
        // would mean that the shirt was paid for twice.
        Expect(_user.Coins == coins - PRICE, "the shirt's price paid once");
        Expect(FindProfilePhoto().SequenceEqual(photo), "the profile's photo as it was");

        // Asks the server for the selected character and returns the bytes of its 128 x 128
        // picture, so that two calls can be compared byte by byte. The character needs a picture
        // of that size.
        byte[] FindProfilePhoto()
        {
            var (server, id) = (_user.Get<IRavura>(), Characters.SelectedCharacterId);
            var photo = _user.Await(server.GetCharacter(id)).Model!.Files.Find(file => file.Resolution == Resolution._128x128)!;
            return File.ReadAllBytes(_user.Await(server.GetCharacterThumbnailAsync(id, photo)).FilePath!);
        }
    }

    private void Rename()
    {
        _user.Tap(Target.Named("Characters"));
        _user.Tap<UmaAvatarView>();
        _user.Tap(Target.Of<TextField>());
        // The old name has to go first, or "Minty" would be typed in addition to it.
        _user.Erase(30);
        _user.Type("Minty");
        _user.PressEnter();
        _user.WaitUntil(() => Characters.SelectedCharacter!.Name == "Minty", "the new name");
        _user.WaitForData();
        _user.TakePicture("renamed");
        _user.GoBack();
    }

    private void MakeOneFromSelfie()
    {
        // The depth camera and the front camera are in place before the page with the looks opens,
        // so that it can offer a selfie.
        _user.World.Set<DeviceInfo>(new PhoneWithDepthCamera());
        _user.World.Set(new MediaDevices([new FrontCamera()]));
        var count = Characters.UserCharacters!.Length;
        _user.Tap("New character");
        _user.WaitFor("Feminine");
        // The entry for the selfie is the one without a style, so the list is swiped until
        // SelectedStyle is null, or 12 times at most.
        for (var i = 0; i < MOST_SWIPES && _user.WaitFor<CharacterStyleSelectionList>().SelectedStyle is not null; i++)
            _user.Drag(Target.Of<CharacterStyleSelectionList>(), new Vector2(-300, 0));
        _user.TakePicture("selfie-offered");
        // Denied just before the tap, so that the way through the settings is walked too; the
        // switch there allows the camera again.
        DevicePermissions.Current[Permission.Camera] = false;
        _user.Tap("Take a selfie");
        _user.Tap("Open settings");
        _user.Tap(Target.Of<Toggle>().Inside(Target.Of<PermissionSwitch>()).At(0));
        _user.TakePicture("camera-allowed");
        _user.Tap("Done");
        _user.WaitFor("Say cheese!");
        _user.Tap("OK");

        LookIntoCamera(_user);
        _user.TakePicture("selfie");
        _user.Tap(Target.Named("Capture"));
        _user.WaitFor("Hello, you!");
        _user.Locate("Continue"); // once the avatar is there
        _user.Watch(0.7);
        _user.TakePictureNow("from-selfie");
        _user.Tap("Continue");
        _wardrobe.WaitUntilReady();
        _user.Tap(Target.Named("Save"));
        // Counts from the number read at the start: with one character before, it waits for
        // "Characters 2/6".
        _user.WaitFor($"Characters {count + 1}/6");
        _user.WaitForData();
        _user.TakePicture("two-characters");
        var main = _user.Get<LocalUserDataHolder>().UserProfile!.MainCharacter;
        // A further character must not take the place of the main one.
        Expect(main!.Id == Characters.SelectedCharacterId, "the same main character as before");
        _user.GoBack();
    }

    /// <summary>
    /// Stands in for a person before the phone: hands the camera manager a still picture and the
    /// face manager a scripted face. The selfie page should be open already, as it is for both
    /// callers here.
    /// </summary>
    public static void LookIntoCamera(User user)
    {
        var picture = Texture.Read(ContentFolder.PathOf("files/Character/21/Thumbnail_512x512.jpg"));
        user.Get<ARCameraManager>().Report(new ARCameraFrame(picture, default));
        user.Get<ARFaceManager>().Source = new ScriptedFace();
    }

    /// <summary>No button leads to this page.</summary>
    private void ChooseHowToStart()
    {
        _user.WaitForPage(PageId.UserProfile);
        _user.Pages!.MoveNext(new AvatarCreationArgs());
        _user.WaitForPage(PageId.AvatarCreation);
        _user.TakePicture("two-ways");
        _user.Tap(Target.Named("Selfie"));
        _user.WaitForPage(PageId.AvatarSelfie);
        LookIntoCamera(_user);
        // Stopped after the page and the camera are ready, so that the capture itself is what
        // fails.
        _user.StopServer();
        _user.Tap(Target.Named("Capture"));
        _user.WaitFor("Selfies are taking a break");
        _user.TakePicture("no-selfies");
        _user.Tap("Go back");
        _user.WaitForPage(PageId.AvatarCreation);
        // The server has to be back before the next step, which loads the profile and takes a
        // photo.
        _user.WaitForServer();
        _user.Pages.MoveBack();
    }

    private void TakeProfilePhoto()
    {
        _user.WaitFor("Edit profile");
        _user.WaitForData();
        _user.Tap(Target.Named("Photo"));
        _user.Tap("Take a new photo");
        _user.Tap("Place");
        _user.Tap("Outdoors");
        _user.Tap(EditorUser.Cell("Pier"));
        // Waits for the scene itself to have changed; the tapped cell alone wouldn't show that the
        // place was loaded.
        _user.WaitUntil(() => _user.Get<ILevelManager>().GetRequiredTargetEvent().GetSetLocation().Name == "Pier", "the pier");
        _user.WaitForData();
        _user.TakePicture("places");
        _user.PressEscape();
        _user.TakePicture("studio");
        _user.Tap(Target.Named("Shot"));
        _user.WaitFor("Use as profile photo");
        // After the shot the camera still has to have its target, as the user may decide to take
        // another.
        Expect(_user.Get<ILevelManager>().GetActiveCamera()!.Target is not null, "a studio that would go on showing the character");
        _user.TakePicture("shot");
        _user.Tap("Use as profile photo");
        _user.WaitFor("Edit profile");
        _user.WaitForData();
        _user.TakePicture("new-photo");
    }

    private void SeeItInTheLevelEditor()
    {
        var editor = new EditorUser(_user);
        editor.Open();
        // The character in the level editor has to wear what was bought in the wardrobe, even
        // after another character was made in between.
        Expect(editor.Event.GetCharacters()[0].Wardrobes.Exists(item => item.Id == _shirt), "the new shirt in the level editor");
        _user.TakePictureNow("level-editor");
    }

    internal sealed class FrontCamera() : MediaDevice("front", "front");

    /// <summary>
    /// Claims a depth camera, whatever the machine that runs the walk has.
    /// </summary>
    internal sealed class PhoneWithDepthCamera : DeviceInfo
    {
        public override bool HasDepthCamera => true;
    }
}
