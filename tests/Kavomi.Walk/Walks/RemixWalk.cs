using Extensions;
using Navigation.Args;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.Feed.Remix;

namespace Kavomi.Walk;

/// <summary>Remixes a video of the feed with a new cast, keeps it as a draft, and opens that again.</summary>
internal sealed class RemixWalk : Walk
{
    private static Target Picker => Target.Named("FinishCasting");

    protected override void Run() => VisitAs("sunny", user =>
    {
        var editor = new PostRecordUser(user);
        user.TakePicture("feed");
        OpenPicker(user);
        user.Tap(Target.Named("CloseCasting"));
        user.WaitUntilGone(Picker);

        OpenPicker(user);
        var cast = Cast(user);
        editor.WaitUntilReady();
        user.TakePictureNow("remix");
        Expect(editor.Levels.CurrentLevel.GetCharacterIds().Order().SequenceEqual(cast.Order()), "the chosen cast");
        user.Tap(Target.Named("Back"));
        user.TakePicture("leaving");
        user.Tap("Save as draft and leave");

        editor.OpenLatestDraft();
        Expect(editor.Levels.CurrentLevel.RemixedFromLevelId is not null, "a draft that knows its original");
        Expect(editor.Levels.CurrentLevel.GetCharacterIds().Order().SequenceEqual(cast.Order()), "the chosen cast in the draft");
    });

    private static void OpenPicker(User user)
    {
        user.WaitUntil(() => !user.Pages!.IsChangingPage, "a page at rest");
        if (user.Pages!.IsCurrentPage(PageId.Feed)) user.Tap<RemixButton>();
        user.WaitUntil(() => user.Sees(Picker) || user.Sees(Target.Named("StartRemix")), "the picker or the remixes");
        if (!user.Sees(Picker))
        {
            user.TakePicture("remixes");
            user.Tap(Target.Named("StartRemix"));
        }

        user.WaitFor<CharacterButton>();
    }

    private static List<long> Cast(User user)
    {
        List<long> cast = [];
        var slots = user.WaitFor<CharacterSelectionPopup>().SelectedCharacterManager;
        while (!slots.IsComplete)
        {
            var row = user.WaitFor<CharacterButton>(row => row.ContextData is { IsRefused: false } model && !cast.Contains(model.Character.Id));
            var character = row.ContextData!.Character;
            user.Tap(Target.Of<Button>().Inside(row));
            user.WaitUntil(() => slots.GetSlotNumber(character) == cast.Count + 1, "the character in the next slot");
            cast.Add(character.Id);
        }

        user.TakePicture("cast");
        user.Tap(Target.Of<SearchPanelView>());
        user.Type("qqq");
        user.WaitFor("Nobody found");
        user.Tap(Picker);
        return cast;
    }
}
