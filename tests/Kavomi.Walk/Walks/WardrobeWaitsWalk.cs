/*
 * Holds or refuses the wardrobe's requests through _line and checks what the editor allows
 * meanwhile. The steps cover leaving during a load, going on during one, clothes that cannot be
 * had, a second outfit while the first is being sent, and a purchase that is still unanswered.
 * They share one visit and one user, so each relies on the page and clothes the former left. Every
 * held request must be freed with LetGo before the next step counts on a normal line.
 */
using System.Numerics;
using Common.ShoppingCart;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>Clothes load and outfits are sent over a slow line: nothing that is done meanwhile gets lost, or seems to be done.</summary>
internal sealed class WardrobeWaitsWalk : Walk
{
    /// <summary>
    /// Matches the request for one item by its id, such as a path ending in "/wardrobe/12102", but
    /// not one that goes on after the number.
    /// </summary>
    private const string ITEM = @"^GET .*/wardrobe/\d+$";

    private readonly PoorLine _line = new();
    private User _user = null!;
    private WardrobeUser _wardrobe = null!;

    private static Target Save => Target.Named("Save");

    private static Target NewOutfit => Target.Named("Button").Inside(Target.Named("CreateOutfit"));

    private static Target SavedOutfit => Target.Of<WardrobeUIItem>(tile => tile.Entity is OutfitShortInfo);

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _wardrobe) = (user, new WardrobeUser(user));
        _wardrobe.OpenFromFeed();
        LeaveWhileClothesLoad();

        // The first step ended on the profile, whose own button opens the wardrobe again.
        user.Tap(Target.Named("Wardrobe"));
        _wardrobe.WaitUntilReady();
        GoOnWhileClothesLoad();
        LoseClothes();
        SaveOutfitWhileAnotherIsSent();
        PayOnce();
    });

    /// <summary>
    /// False as well when the button isn't there or has no Button component, so waiting for it also
    /// covers a page that is still being built.
    /// </summary>
    private static bool IsOn(Target button) => button.Candidates.FirstOrDefault()?.GetComponent<Button>() is { CanInteract: true };

    private void LeaveWhileClothesLoad()
    {
        Choose(_wardrobe.Bottoms[0], Fate.Held);
        _user.Tap(Target.Named("Close"));
        _user.WaitFor("Exit wardrobe");
        _user.Tap("Exit");
        _user.WaitForPage(PageId.UserProfile);
        // The clothes arrive only after the editor is closed, and must not disturb the profile or
        // the next visit.
        LetGo();
    }

    private void GoOnWhileClothesLoad()
    {
        var trousers = _wardrobe.Bottoms[1];
        Choose(trousers, Fate.Held);
        Expect(!IsOn(Save), "no saving without the trousers");
        _wardrobe.Browse("Looks");
        _user.TakePicture("loading");
        Expect(!IsOn(NewOutfit), "no outfit without the trousers");

        _wardrobe.Browse("Body", "Build");
        var slider = _user.WaitFor<AdjustmentItemWithSlider>().GetComponentInChildren<Slider>()!;
        // Remembered before the drag: while the trousers load, the slider must not move to a value
        // the character doesn't have.
        var value = slider.Value;
        _user.Drag(Target.Of<AdjustmentItemWithSlider>().At(0), new Vector2(300, 0));
        _user.TakePicture("sliders");
        Expect(slider.Value == value, "a slider that shows what the character has");

        LetGo();
        _user.WaitUntil(() => _wardrobe.Wears(trousers) && IsOn(Save), "the trousers, which can be saved");
        _user.Drag(Target.Of<AdjustmentItemWithSlider>().At(0), new Vector2(300, 0));
        _user.WaitUntil(() => _wardrobe.Editor.GetDNAValues()["weight"] > 0.6f, "more weight");
        // Undoes the weight first and then the trousers, the reverse of the order in which they
        // were changed.
        Undo();
        Undo();
    }

    private void LoseClothes()
    {
        var trousers = _wardrobe.Bottoms[2];
        Choose(trousers, Fate.Refused);
        // Save is off during a change, so its return marks the end even though the trousers never
        // come. A refused request is already answered, hence no LetGo here.
        _user.WaitUntil(() => IsOn(Save), "the end of the change");
        Expect(!_wardrobe.Wears(trousers), "that the trousers could not be had");
        _line.Decide = null;
    }

    private void SaveOutfitWhileAnotherIsSent()
    {
        var former = CountOutfits();
        _wardrobe.Browse("Looks");
        _line.Decide = PoorLine.For("POST .*/outfit$", Fate.Held);
        _user.Tap(NewOutfit);
        _user.WaitUntil(() => !IsOn(NewOutfit), "one outfit at a time");
        _wardrobe.Browse("Clothes", "Bottoms");
        // Other clothes make for another outfit, yet the button has to stay off until the first
        // one is answered.
        _wardrobe.PutOn(_wardrobe.Bottoms[0]);
        _wardrobe.Browse("Looks");
        _user.TakePicture("saving-outfit");
        Expect(!IsOn(NewOutfit), "one outfit at a time, also for other clothes");

        LetGo();
        _user.WaitUntil(() => IsOn(NewOutfit), "the end of the first one");
        _user.Tap(NewOutfit);
        // One outfit from the held request and one from the second tap: 3 before means 5 now.
        _user.WaitUntil(() => CountOutfits() == former + 2, "both outfits");
    }

    /// <summary>What is on its way to being bought has no price any more: not for another button, nor at the next visit.</summary>
    private void PayOnce()
    {
        var clothes = new PricedClothes(_user);
        var paid = clothes.CountPaid();
        _wardrobe.Browse("Clothes", "Tops");
        // ScrollTo comes before PutOn because a tile outside the visible part of the list can't be
        // tapped.
        var shirt = clothes.NextShirt;
        _wardrobe.ScrollTo(shirt);
        _wardrobe.PutOn(shirt);
        _wardrobe.Browse("Looks");
        _line.Decide = PoorLine.For("POST .*/outfit$", Fate.Held);
        _user.Tap(NewOutfit);
        _user.Tap(Target.Named("Buy").Inside(Target.Of<ShoppingCart>()));
        _user.WaitUntil(() => IsOn(Save), "the end of the photos");
        _user.TakePicture("being-bought");
        // The shirt is saved while its purchase is under way, and once more after the wardrobe was
        // reopened. Once the answer comes, the count of paid items may have grown by one only.
        SaveWithoutWaiting();
        _user.Tap(Target.Named("Close"));
        _user.Tap("Exit");

        _user.Tap(Target.Named("Wardrobe"));
        _wardrobe.WaitUntilReady();
        Expect(_wardrobe.Wears(shirt), "the shirt that is being bought");
        SaveWithoutWaiting();
        LetGo();
        _user.WaitUntil(() => clothes.IsOwned(shirt), "the shirt");
        Expect(clothes.CountPaid() == paid + 1, "that it was paid for once");
    }

    private void SaveWithoutWaiting()
    {
        _user.Tap(Save);
        _user.Tap("Stop waiting");
        _user.WaitUntil(() => IsOn(Save), "the end of the photos");
    }

    /// <summary>
    /// Asks for at most 50 outfits saved by hand for this gender, so the sum above holds only while
    /// there are fewer than that.
    /// </summary>
    private int CountOutfits() =>
        _user.Await(_user.Get<IRavura>().GetOutfitListAsync(50, 0, _wardrobe.Editor.GenderId, SaveOutfitMethod.Manual)).Models.Length;

    private void Choose(long trousers, Fate fate)
    {
        _wardrobe.Browse("Clothes", "Bottoms");
        // Set after browsing, so that the lists load normally and only the chosen item meets the
        // given fate. The short watch lets its request go out.
        _line.Decide = PoorLine.For(ITEM, fate);
        _wardrobe.Choose(trousers);
        _user.Watch(0.5);
    }

    private void LetGo()
    {
        // Decide goes first, or requests that follow the release would be held again.
        _line.Decide = null;
        _line.LetGo();
    }

    private void Undo()
    {
        _user.Tap(Target.Named("Undo"));
        _user.Watch(0.5);
    }
}
