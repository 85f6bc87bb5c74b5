using Models;
using Navigation.Args;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Pages.RatingFeed;

namespace Kavomi.Tests.Social;

public class RatingFeedTests
{
    [Fact]
    public void The_star_that_was_tapped_counts_and_not_the_clock()
    {
        var sent = new List<(long Video, int Stars)>();
        using var program = Open(sent, videos: 2);
        program.Tap("Start rating");
        program.Rest(1);
        var panels = World.Current.Scenes.FindComponent<RatingVideosListView>()!.GetComponentsInChildren<VideoRatingPanel>();

        panels[0].StartRatingCountdown();
        program.Rest(9.9f);
        Star(panels[0], 4).OnClick.Invoke();
        Star(panels[0], 2).OnClick.Invoke();
        program.Rest(2);
        Assert.Equal([(1, 4)], sent);

        panels[1].StartRatingCountdown();
        program.Rest(12);
        Assert.Equal([(1, 4), (2, 1)], sent);
        Assert.True(program.Shows("All rated!"));
    }

    [Fact]
    public void A_creator_who_was_followed_at_one_video_is_followed_at_the_next()
    {
        using var program = Open([], videos: 2);
        program.Tap("Start rating");
        program.Rest(1);
        var list = World.Current.Scenes.FindComponent<RatingVideosListView>()!;

        list.SceneObject.Scene.Container!.Resolve<RatingFeedFollowStatusCache>().Add(0, UserFollowStatus.Follower);
        Star(list.GetComponentInChildren<VideoRatingPanel>()!, 4).OnClick.Invoke();

        program.WaitForText("Followed");
    }

    [Fact]
    public void Without_videos_the_flow_goes_on()
    {
        var wasSkipped = false;
        using var program = new OpenedProgram(backend =>
            backend.On(nameof(IRavura.GetVideoToRateListAsync), _ => Task.FromResult(new EntitiesResult<Video>("Video participated in rating"))));

        program.Pages.MoveNext(new RatingFeedPageArgs { LevelData = new Level { Id = 7 }, SkipRatingRequested = () => wasSkipped = true });

        program.WaitUntil(() => wasSkipped);
        program.WaitForText("This video has already participated in the rating process.");
    }

    private static OpenedProgram Open(List<(long, int)> sent, int videos)
    {
        var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetVideoToRateListAsync), _ => Task.FromResult(new EntitiesResult<Video>(
                [.. Enumerable.Range(1, videos).Select(id => new Video { Id = id, Owner = new GroupInfo { Nickname = "maya" } })])))
            .On(nameof(IRavura.RateVideoList), args =>
            {
                var request = (RateVideoRequest)args[0]!;
                sent.Add((request.RatedVideoId, request.Rating));
                return Task.FromResult<Result>(new SuccessResult());
            }));
        program.Pages.MoveNext(new RatingFeedPageArgs { LevelData = new Level { Id = 7 } });
        program.WaitForPage(PageId.RatingFeed);
        return program;
    }

    private static Button Star(VideoRatingPanel panel, int stars) =>
        panel.GetComponentsInChildren<VideoRatingToggle>()[stars - 1].GetComponent<Button>()!;
}
