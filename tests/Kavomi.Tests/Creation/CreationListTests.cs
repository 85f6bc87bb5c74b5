using Common.RavuraAdapter;
using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Pages.DraftsPage;
using UIManaging.Pages.Feed.Remix;
using UIManaging.Pages.PublishPage;

namespace Kavomi.Tests.Creation;

public class CreationListTests
{
    [Fact]
    public void A_draft_is_listed_once_and_no_more_when_it_was_deleted_while_a_page_was_loading()
    {
        using var app = new AppWorld();
        // Holds each request open until the test answers it. The handler returns the task it has
        // just enqueued, and the test dequeues in the order of asking.
        var answers = new Queue<TaskCompletionSource<LevelsResult>>();
        var skips = new List<int>();
        var levels = StandIn<ILevelService>.Create().On(nameof(ILevelService.GetLevelDraftsAsync), args =>
        {
            skips.Add((int)args[1]!);
            answers.Enqueue(new TaskCompletionSource<LevelsResult>());
            return answers.Last().Task;
        });
        var publishing = StandIn<IPublishVideoHelper>.Create().OnGet(nameof(IPublishVideoHelper.IsPublishing), () => false);
        var drafts = new DraftsLoader(new DraftsSource(levels.Object, publishing.Object), _ => { });
        drafts.Add(Drafts(1, 2, 3));

        drafts.DownloadNextPage();
        // The open request skipped 3 drafts, but after this removal only 1 and 3 are left, so its
        // offset no longer fits. The loader has to ask again with skip 2. Draft 2 from the first
        // answer must not come back, and draft 3 from the second must not be listed twice.
        drafts.Remove([2]);
        answers.Dequeue().SetResult(new LevelsResult { Levels = Drafts(2, 4) });
        app.StepUntil(() => answers.Count > 0);
        answers.Dequeue().SetResult(new LevelsResult { Levels = Drafts(3, 4) });
        app.StepUntil(() => !drafts.AwaitingData);

        Assert.Equal([3, 2], skips);
        Assert.Equal([1, 3, 4], drafts.Items.Select(item => item.Level!.Id));
    }

    [Fact]
    public void The_picker_fills_a_page_from_several_kinds_of_characters()
    {
        using var app = new AppWorld();
        var backend = StandIn<IRavura>.Create()
            .On(nameof(IRavura.GetMyCharacters), args => Answer(args, count: 20, firstId: 100))
            .On(nameof(IRavura.GetFriendsMainCharacters), args => Answer(args, count: 3, firstId: 200))
            .On(nameof(IRavura.GetStarCharacters), args => Answer(args, count: 30, firstId: 300));
        var characters = new PaginatedCharactersLoader(backend.Object, universeId: 1);

        characters.DownloadFirstPage();
        app.StepUntil(() => !characters.AwaitingData);
        // A page has 20 characters. The user's own fill the first one exactly, with ids 100 to
        // 119.
        Assert.Equal(Enumerable.Range(100, 20).Select(id => (long)id), Ids());

        characters.DownloadNextPage();
        app.StepUntil(() => !characters.AwaitingData);
        // Three friends cannot fill the second page, so 17 stars, 300 to 316, complete it within
        // the same download.
        Assert.Equal([200L, 201, 202, .. Enumerable.Range(300, 17)], Ids()[20..]);
        // Only the first character of a kind carries the header, even where the kind begins in the
        // middle of a page, as 300 does.
        Assert.Equal([100L, 200, 300], characters.Items.Where(item => item.HasHeader).Select(item => item.Character.Id));

        long[] Ids() => [.. characters.Items.Select(item => item.Character.Id)];
    }

    private static Level[] Drafts(params long[] ids) => [.. ids.Select(id => new Level { Id = id })];

    /// <summary>Begins with the target, as the server does.</summary>
    private static Task<ArrayResult<CharacterInfo>> Answer(object?[] args, int count, int firstId)
    {
        // Without a target the answer starts at firstId. It ends before firstId + count, however
        // many are asked for: friends with take 20 give just 200, 201 and 202. A target of 119
        // gives the user's own character 119 again and nothing new.
        var (first, take) = (args[0] as long? ?? firstId, (int)args[1]!);
        return Task.FromResult(ArrayResult<CharacterInfo>.Success(
            [.. Enumerable.Range((int)first, take).Where(id => id < firstId + count).Select(id => new CharacterInfo { Id = id })]));
    }
}
