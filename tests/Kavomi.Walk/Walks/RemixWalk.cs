using Extensions;
using Navigation.Args;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.Feed.Remix;

namespace Kavomi.Walk;

/// <summary>Remixes a video of the feed with a new cast, keeps it as a draft, and opens that again.</summary>
internal sealed class RemixWalk : Walk
{
    private const int SAMPLE_VIDEOS = 36;

    private static Target StartRemix => Target.Named("StartRemix");

    private static Target Picker => Target.Named("FinishCasting");

    protected override void Run() => VisitAs("sunny", user =>
    {
        var editor = new PostRecordUser(user);
        user.TakePicture("feed");
        BeginInFeedAndCancel(user);
        BeginAmongRemixes(user);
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

    private static void BeginInFeedAndCancel(User user)
    {
        user.Tap<RemixButton>();
        user.WaitUntil(() => user.Sees("Choose a world") || user.Sees(StartRemix), "the worlds or the remixes");
        if (!user.Sees("Choose a world")) user.Tap(StartRemix);
        user.Tap("Use");
        user.WaitFor<CharacterButton>();
        user.Tap(Target.Named("CloseCasting"));
        user.WaitUntilGone(Picker);
        user.WaitUntil(() => !user.Pages!.IsChangingPage, "a page at rest");
    }

    private static void BeginAmongRemixes(User user)
    {
        var video = Enumerable.Range(1, SAMPLE_VIDEOS).Select(id => user.Await(user.Get<IRavura>().GetVideoAsync(id)).ResultObject)
            .First(video => video is { IsRemixable: true, KPI.Remixes: > 0 });
        user.Pages!.MoveNext(new PreRemixPageArgs(video!));
        user.WaitForPage(PageId.PreRemixPage);
        user.WaitFor<UIManaging.Common.VideoListItem>(item => item.ContextData?.Video?.RemixedFromVideoId == video!.Id);
        user.TakePicture("remixes");
        user.Tap(Target.Named("Original"));
        user.WaitForPage(PageId.Feed);
        user.WaitFor<FeedVideoView>(view => view.ContextData?.Video.Id == video!.Id);
        user.GoBack();
        user.Tap(StartRemix);
        user.Tap("Use");
    }

    public static List<long> Cast(User user)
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
