/*
 * Plans three deeds on the way to a new character: finding where to begin, taking a selfie, and
 * saving the character made from it. Each deed's preparation contains the one before:
 * OpenCharacters makes room and opens the list, OpenSelfie goes on to the camera, and Preview
 * takes the selfie, too. PlanDeeds has to set _user first, since the other methods work through
 * it, and it sets up the device and camera that the selfie needs.
 */
using Engine.Device;
using Modules.CharacterManagement;
using Navigation.Args;
using System.Numerics;
using System.Text.RegularExpressions;
using UIManaging.Pages.CharacterStyleSelection;

namespace Kavomi.Walk;

/// <summary>Makes characters from selfies.</summary>
internal sealed partial class FaultsSelfieWalk : FaultSearch
{
    private const int MOST_CHARACTERS = 5;

    private User _user = null!;
    /// <summary>
    /// Number of characters that the last deed's check waits for, set by Preview.
    /// </summary>
    private int _wanted;

    private CharacterManager Characters => _user.Get<CharacterManager>();

    [GeneratedRegex("haracter|selfie|assets/Wardrobe|Uma|BodyAnimation|Outfit|api/File/|uploads|PATCH")]
    private static partial Regex Own { get; }

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override bool Concerns(string kind) => Own.IsMatch(kind);

    protected override Deed[] PlanDeeds(User user)
    {
        _user = user;
        user.World.Set<DeviceInfo>(new CharacterWalk.PhoneWithDepthCamera());
        user.World.Set(new MediaDevices([new CharacterWalk.FrontCamera()]));
        return
        [
            new Deed("look for a way to begin", () => user.Tap("New character"), () => user.Sees("Feminine")) 
            {
                Prepare = OpenCharacters,
            },
            new Deed("take a selfie", TakeSelfie, () => user.Sees("Hello, you!") && CanContinue()) 
            {
                Prepare = OpenSelfie,
            },
            new Deed("make the character", MakeIt, () => _user.IsAt(PageId.AvatarPage) && Characters.UserCharacters!.Length >= _wanted)
            {
                Prepare = Preview,
                Count = () => user.Await(user.Get<IRavura>().GetMyCharacters(null, 50, 0, universeId: 1)).Models.Length,
            },
        ];
    }

    /// <summary>
    /// The text can be in sight before its button works, so the button around it has to be
    /// interactable, too.
    /// </summary>
    private bool CanContinue() =>
        ((Target)"Continue").Candidates.Any(text => text.GetComponentInParent<Button>() is { Interactable: true });

    private void OpenCharacters()
    {
        // Leaves at most four characters, so that there is room for a new one: of six, two are
        // deleted. The last one that isn't the main character goes each time, as the main one has
        // to stay.
        while (Characters.UserCharacters!.Length >= MOST_CHARACTERS)
            _user.Await(Characters.DeleteCharacter(Characters.UserCharacters.Last(known => !Characters.IsMainCharacter(known.Id))));
        new RandomUser(_user).ReturnToFeed();
        _user.Tap("Me");
        _user.Tap(Target.Named("Characters"));
        _user.WaitForPage(PageId.AvatarPage);
    }

    private void OpenSelfie()
    {
        OpenCharacters();
        _user.Tap("New character");
        _user.WaitFor("Feminine");
        // Drags the list on until no style is selected, so it relies on the list having such a
        // place; only then is the selfie asked for.
        while (_user.WaitFor<CharacterStyleSelectionList>().SelectedStyle is not null)
            _user.Drag(Target.Of<CharacterStyleSelectionList>(), new Vector2(-300, 0));
        _user.Tap("Take a selfie");
        _user.WaitForPage(PageId.AvatarSelfie);
        _user.Watch(0.5);
        // The hint isn't there each time, so it is closed only if seen.
        if (_user.Sees("Say cheese!")) _user.Tap("OK");
    }

    private void TakeSelfie()
    {
        // On the preview page the selfie has been taken already, and a repeated try has nothing
        // left to do.
        if (_user.IsAt(PageId.AvatarPreview)) return;

        if (_user.IsAt(PageId.CharacterStyleSelection)) _user.Tap("Take a selfie"); // where "Go back" leads
        CharacterWalk.LookIntoCamera(_user);
        _user.Tap(Target.Named("Capture"));
    }

    private void Preview()
    {
        OpenSelfie();
        TakeSelfie();
        // Counted before the character is saved: with 4 characters this is 5, and the check passes
        // once the manager knows of 5 and the avatar page is shown.
        _wanted = Characters.UserCharacters!.Length + 1;
        _user.WaitUntil(CanContinue, "the character from the selfie");
    }

    private void MakeIt()
    {
        // A repeated try may be past the preview, and then only the saving in the wardrobe
        // remains.
        if (_user.IsAt(PageId.AvatarPreview)) _user.Tap("Continue");
        var wardrobe = new WardrobeUser(_user);
        wardrobe.WaitUntilReady();
        wardrobe.Save();
    }
}
