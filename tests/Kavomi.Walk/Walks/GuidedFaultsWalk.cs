/*
 * Goes through the guided steps in one session while leaving, picking and removing a sound, losing
 * the server and emptying the cart, then starts over and records. The methods share _user and
 * _editor, which Run sets first, and each leaves the step on which the next one begins.
 * WearsPaidItem tells from the event whether the shirt is on; the wardrobe and cart steps wait for
 * it together with the end of the wardrobe change.
 */
using Extensions;
using Modules.LevelManaging.Editing;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.Pages.MusicSelection;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>Changes his mind and has bad luck in the guided steps, and still gets to his take.</summary>
internal sealed class GuidedFaultsWalk : Walk
{
    private User _user = null!;
    private EditorUser _editor = null!;

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _editor) = (user, new EditorUser(user));
        _editor.OpenSetStage();
        StayAfterAll();
        TakeSoundBack();
        _editor.PassStep();
        WearSomethingUnpaid();
        LoseTheServerWhileBuying();
        LeaveTheCartWithAnItemUnticked();
        TakeOffWhatCosts();
        // TakeSoundBack has removed the picked sound, so the recording must have fallen back to
        // the voice.
        Expect(_user.Get<IAudioRecordingStateHolder>().State == AudioRecordingState.Voice, "that a take records the voice");
        StartOver();
        var audio = _user.Get<IAudioRecordingStateHolder>();
        // Starting over must turn the voice state checked above round again: the event has music,
        // and the state is MusicSelected.
        Expect(_editor.Event.HasMusic() && audio.State == AudioRecordingState.MusicSelected, "the sound with which a video begins, and no microphone");
        _editor.RecordTake();
    });

    private void StayAfterAll()
    {
        // The first Escape brings up the question with Cancel, the second closes it, and the step
        // must still be there.
        _user.PressEscape();
        _user.WaitFor("Cancel");
        _user.PressEscape();
        _user.WaitUntilGone("Cancel");
        _user.Locate(Target.Named("NextStep"));
    }

    private void TakeSoundBack()
    {
        _user.Tap(Target.Named("StageSound"));
        _user.Tap<PromotedSongCarouselItem>();
        _user.Tap("Use sound");
        _user.WaitUntil(() => _editor.Event.HasMusic(), "the sound in the event");
        _user.WaitUntilGone(Target.Of<MusicSelectionPage>());
        _user.Tap(Target.Named("StageSound"));
        _user.Tap("Remove");
        _user.Tap(Target.Named("CloseMusic"));
        _user.WaitUntilGone(Target.Of<MusicSelectionPage>());
        _editor.WaitForVoice();
    }

    private void WearSomethingUnpaid()
    {
        _user.Tap(Target.Named("Clothes"));
        // Picks an item that is not owned and has an offer, so that it ends up in the cart as
        // something to pay for.
        _user.Tap<WardrobeUIItem>(item => item is { IsOwned: false, Entity: WardrobeShortInfo { AssetOffer: not null } });
        _user.WaitUntil(() => WearsPaidItem && !_editor.Levels.IsChangingWardrobe, "the shirt on the character");
        _user.PressEscape();
        _user.Locate(Target.Named("NextStep"));
    }

    private void LoseTheServerWhileBuying()
    {
        // Announced before the server stops, so that the refused connection counts as expected.
        _user.ExpectErrors("Connection refused");
        _user.Tap(Target.Named("NextStep"));
        // Found while the server still runs, so that nothing has to be looked for between the stop
        // and the tap.
        var buy = _user.Locate(Target.Named("Buy"));
        _user.StopServer();
        _user.Finger.Tap(buy);
        _user.WaitFor("The purchase did not go through. Try again.");
        _user.TakePictureNow("refused");
        _user.WaitUntilGone(Target.Named("Buy"));
        Expect(_user.Sees(Target.Named("NextStep")), "the dress-up step, since nothing was bought");
        _user.WaitForServer();
    }

    /// <summary>The item comes back on, and is no more paid for than before.</summary>
    private void LeaveTheCartWithAnItemUnticked()
    {
        UntickInCart();
        _user.PressEscape();
        _user.WaitUntil(() => WearsPaidItem && !_editor.Levels.IsChangingWardrobe, "the shirt on the character again");
        _user.Watch(1);
        Expect(_user.Sees(Target.Named("NextStep")), "the dress-up step, since the shirt is still unpaid");
    }

    /// <summary>In the cart, without the wardrobe.</summary>
    private void TakeOffWhatCosts()
    {
        UntickInCart();
        _user.TakePictureNow("taken-off");
        // UntickInCart has waited until nothing worn has an offer, and Buy must still lead on to
        // recording.
        _user.Tap(Target.Named("Buy"));
        _user.WaitFor(Target.Named("Exit")); // the button of the step stands there until then
        _editor.WaitUntilReady();
    }

    private void UntickInCart()
    {
        _user.Tap(Target.Named("NextStep"));
        // The toggle is told by the cart item above it, so toggles elsewhere don't match.
        _user.Tap<Toggle>(toggle => toggle.GetComponentInParent<Common.ShoppingCart.ShoppingCartItem>() is not null);
        _user.WaitUntil(() => !WearsPaidItem && !_editor.Levels.IsChangingWardrobe, "the character without the shirt");
        _user.Watch(1);
    }

    private void StartOver()
    {
        _user.Tap(Target.Named("Exit"));
        // The option's text comes from the localization, so the tap follows its wording.
        _user.Tap(_user.Get<LevelEditorPopupLocalization>().ExitPopupDeleteStartOverOption);
        _user.Locate(Target.Named("StagePlace"));
        _user.Watch(1);
        _user.TakePictureNow("started-over");
        _editor.WaitUntilReady();
    }

    private bool WearsPaidItem =>
        _editor.Event.GetFirstCharacterController()!.GetUsedWardrobes().Any(item => item.AssetOffer is not null);
}
