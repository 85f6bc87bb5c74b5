/*
 * Tries three things a user does with clothes while recording: wearing trousers, leaving the
 * wardrobe with the outfit kept, and buying a shirt for it. PlanDeeds fills the fields and returns
 * the deeds, each an action with a check of its result and a Prepare that brings the app to where
 * the action starts. They share _item, which the preparations set and the actions and checks then
 * read, so a Prepare has to come before its action.
 */
using Common.ShoppingCart;
using Extensions;
using Ravura.Models.ClientServer.Assets;
using System.Text.RegularExpressions;
using UIManaging.Pages.Common.UsersManagement;

namespace Kavomi.Walk;

/// <summary>Puts new outfits together while recording, and pays for what is in them.</summary>
internal sealed partial class FaultsNewOutfitWalk : FaultSearch
{
    private User _user = null!;
    private EditorUser _editor = null!;
    private WardrobeUser _wardrobe = null!;
    private PricedClothes _clothes = null!;
    private long _item;
    private int _trousers;

    /// <summary>
    /// Case counts here; the first letter is left out so that both "Wardrobe" and "wardrobe" match.
    /// </summary>
    [GeneratedRegex("ardrobe|Uma|Outfit|deals|api/File/|uploads|Purchased|balance")]
    private static partial Regex Own { get; }

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override bool Concerns(string kind) => Own.IsMatch(kind) && !kind.Contains("Thumbnail");

    protected override Deed[] PlanDeeds(User user)
    {
        (_user, _editor, _wardrobe, _clothes) = (user, new EditorUser(user), new WardrobeUser(user), new PricedClothes(user));
        return
        [
            new Deed("put trousers on", Choose, IsWorn) { Prepare = FindTrousers },
            new Deed("keep the outfit", LeaveWardrobe, IsKept)
            {
                Prepare = () =>
                {
                    FindTrousers();
                    PutOn();
                },
                Count = CountOutfits,
            },
            new Deed("buy a shirt for the outfit", Buy, IsKept)
            {
                Prepare = PutOnNextShirt,
                Count = _clothes.CountPaid,
                Times = 4,
            },
        ];
    }

    /// <summary>
    /// Being listed among the worn clothes is not enough: the editor must also have finished
    /// changing them.
    /// </summary>
    private bool IsWorn() =>
        _editor.Event.GetFirstCharacterController()!.GetUsedWardrobes().Any(item => item.Id == _item) && !_editor.Levels.IsChangingWardrobe;

    /// <summary>
    /// No outfit at all fails this pattern, and so does one whose Id is still 0.
    /// </summary>
    private bool IsKept() => _user.Sees(Target.Named("Exit")) && _editor.Event.GetFirstCharacterController()!.Outfit is { Id: > 0 };

    private void OpenWardrobe(string category)
    {
        // A visible "Done" means the wardrobe is open already, and only the category has to
        // change. Otherwise the way starts over from the feed.
        if (!_user.Sees(Target.Named("Done")))
        {
            _editor.GiveUp();
            new RandomUser(_user).ReturnToFeed();
            _editor.Open();
            EnterWardrobe();
        }

        _user.Tap(category);
        _user.WaitForData();
    }

    private void EnterWardrobe()
    {
        _user.Tap(Target.Named("Outfit"));
        _user.Tap("New outfit");
        _user.WaitFor(Target.Named("Done"));
    }

    /// <summary>An outfit that could not be saved is worn all the same, and its wardrobe closed.</summary>
    private void LeaveWardrobe()
    {
        if (!_user.Sees(Target.Named("Done"))) EnterWardrobe();
        _user.Tap(Target.Named("Done"));
    }

    private void FindTrousers()
    {
        OpenWardrobe("Bottoms");
        var trousers = _wardrobe.Bottoms;
        // The counter lives on between calls and wraps round: with three pairs it gives the places
        // 0, 1, 2, 0. A pair that is worn already is passed over, since IsWorn would be true
        // before anything was tapped.
        do _item = trousers[_trousers++ % trousers.Length];
        while (IsWorn());
        _user.WaitFor(WardrobeUser.TileOf(_item));
    }

    private void PutOnNextShirt()
    {
        OpenWardrobe("Tops");
        // Read once and kept, so that scrolling, wearing and buying all mean the same shirt.
        _item = _clothes.NextShirt;
        _wardrobe.ScrollTo(_item);
        PutOn();
    }

    private void Choose() => _wardrobe.Choose(_item);

    private void PutOn()
    {
        Choose();
        _user.WaitUntil(IsWorn, "the new clothes");
        _user.Watch(0.6);
    }

    private void Buy()
    {
        var buy = Target.Named("Buy").Inside(Target.Of<ShoppingCart>());
        // With no cart in sight the wardrobe is left first. Asking for ownership before the tap
        // lets this be called again after a payment without paying twice.
        if (!_user.Sees(buy)) LeaveWardrobe();
        if (!_clothes.IsOwned(_item)) _user.Tap(buy);
    }

    /// <summary>Also after a start, when no editor is open.</summary>
    private int CountOutfits()
    {
        var character = _user.Get<LocalUserDataHolder>().UserProfile!.MainCharacter;
        return _user.Await(_user.Get<IRavura>().GetOutfitListAsync(50, 0, character.GenderId, SaveOutfitMethod.Automatic)).Models.Length;
    }
}
