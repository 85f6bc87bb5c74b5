using Extensions;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>Sets the stage, dresses up and records, led from step to step; goes back, and comes again.</summary>
internal sealed class GuidedWalk : Walk
{
    private User _user = null!;
    private EditorUser _editor = null!;

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _editor) = (user, new EditorUser(user));
        SetStage();
        DressUp();
        Record();
        _editor.Leave();
    });

    private void SetStage()
    {
        _user.Tap<Navigation.Bar.NavBarCreateButton>();
        _user.Tap(EditorUser.Cell(item => item.DisplayName == "Pier"));
        _user.WaitUntil(() => _editor.Event.GetSetLocation().Name == "Pier" && !_editor.Levels.IsLoadingAssets(), "the pier");
        _user.Watch(1);
        _user.TakePictureNow("places");
        _editor.CloseSheet();
        _user.Locate(Target.Named("StageSound"));
        _user.Watch(1);
        _user.TakePictureNow("set-stage");
        _user.Tap(Target.Named("StageSound"));
        _user.Tap("Skip");
        _editor.PassStep();
    }

    private void DressUp()
    {
        _user.Locate(Target.Named("Clothes"));
        _user.Watch(1);
        _user.TakePictureNow("dress-up");
        _user.Tap(Target.Named("Clothes"));
        _user.Tap<WardrobeUIItem>(item => item is { IsOwned: false, Entity: WardrobeShortInfo { AssetOffer: not null } });
        _user.WaitUntil(() => WearsPaidItem && !_editor.Levels.IsChangingWardrobe, "the shirt on the character");
        _user.Watch(1);
        _user.TakePictureNow("wardrobe");
        _user.Tap(Target.Named("Done"));

        _user.Locate(Target.Named("NextStep"));
        _user.Watch(1);
        _user.TakePictureNow("dressed");
        _user.Tap(Target.Named("StepBack"));
        _user.Locate(Target.Named("StagePlace"));
        _editor.PassStep();
        _user.Tap(Target.Named("NextStep"));
        _user.Locate(Target.Named("Buy"));
        _user.TakePictureNow("cart");
        _user.Tap(Target.Named("Buy"));
    }

    private void Record()
    {
        _user.WaitFor(Target.Named("Exit"));
        _editor.WaitUntilReady();
        _user.WaitUntil(() => _editor.Event.GetFirstCharacterController()!.Outfit.Id > 0, "the outfit to be saved");
        _user.Watch(1);
        _user.TakePictureNow("recording");
        _user.Tap(Target.Named("PreviousStep"));
        _user.Locate(Target.Named("Clothes"));
        _editor.PassStep();
        _editor.RecordTake();
        Expect(WearsPaidItem, "the shirt in the take");
        _user.TakePictureNow("recorded");
    }

    private bool WearsPaidItem =>
        _editor.Event.GetFirstCharacterController()!.GetUsedWardrobes().Any(item => item.AssetOffer is not null);
}
