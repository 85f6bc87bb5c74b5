using Navigation.Args;

namespace Kavomi.Walk;

/// <summary>Clothes load and outfits are sent over a slow line: nothing that is done meanwhile gets lost, or seems to be done.</summary>
internal sealed class WardrobeWaitsWalk : Walk
{
    private const string ITEM = @"^GET .*/wardrobe/\d+$";

    private readonly PoorLine _line = new();
    private User _user = null!;
    private WardrobeUser _wardrobe = null!;

    private static Target Save => Target.Named("Save");

    private static Target NewOutfit => Target.Named("Button").Inside(Target.Named("CreateOutfit"));

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _wardrobe) = (user, new WardrobeUser(user));
        _wardrobe.OpenFromFeed();
        LeaveWhileClothesLoad();

        user.Tap(Target.Named("Wardrobe"));
        _wardrobe.WaitUntilReady();
        GoOnWhileClothesLoad();
        LoseClothes();
    });

    private static bool IsOn(Target button) => button.Candidates.First().GetComponent<Button>()!.CanInteract;

    private void LeaveWhileClothesLoad()
    {
        Choose(_wardrobe.Bottoms[0], Fate.Held);
        _user.Tap(Target.Named("Close"));
        _user.WaitFor("Exit wardrobe");
        _user.Tap("Exit");
        _user.WaitForPage(PageId.UserProfile);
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

        LetGo();
        _user.WaitUntil(() => _wardrobe.Wears(trousers) && IsOn(Save), "the trousers, which can be saved");
        Undo();
    }

    private void LoseClothes()
    {
        var trousers = _wardrobe.Bottoms[2];
        Choose(trousers, Fate.Refused);
        _user.WaitUntil(() => IsOn(Save), "the end of the change");
        Expect(!_wardrobe.Wears(trousers), "that the trousers could not be had");
        _line.Decide = null;
    }

    private void Choose(long trousers, Fate fate)
    {
        _wardrobe.Browse("Clothes", "Bottoms");
        _line.Decide = PoorLine.For(ITEM, fate);
        _wardrobe.Choose(trousers);
        _user.Watch(0.5);
    }

    private void LetGo()
    {
        _line.Decide = null;
        _line.LetGo();
    }

    private void Undo()
    {
        _user.Tap(Target.Named("Undo"));
        _user.Watch(0.5);
    }
}
