/*
 * Checks how KnownVideos merges answers into one shared Video per id while the user's own changes
 * are under way. Update takes an answer and the moment it was asked for; SendChange brackets a
 * request that changes one aspect. Answers asked for before or during such a change must leave
 * that aspect alone.
 */
using Ravura.Models.VideoServer;
using Ravura.VideoServer;
using Ravura.VideoServer.Models;

namespace Ravura.Tests.Services;

public class KnownVideosTests
{
    private readonly KnownVideos _known = new();

    [Fact]
    public void A_video_that_comes_with_another_list_changes_the_one_that_is_known()
    {
        var first = _known.Update(Answer(likes: 10), _known.Now);

        var second = _known.Update(Answer(likes: 12), _known.Now);

        Assert.Same(first, second);
        Assert.Equal(12, first.KPI.Likes);
    }

    [Fact]
    public async Task An_answer_from_before_the_users_heart_does_not_take_it_back()
    {
        var video = _known.Update(Answer(likes: 10), _known.Now);
        // This moment stands for a list request that left before the heart but is answered after
        // it.
        var askedBefore = _known.Now;
        (video.LikedByCurrentUser, video.KPI.Likes) = (true, 11);

        await _known.SendChange(video.Id, VideoChange.Heart, () =>
        {
            // An answer that arrives while the heart is still being sent must not undo it either.
            _known.Update(Answer(likes: 10), _known.Now);
            return Task.FromResult(true);
        });
        _known.Update(Answer(likes: 10), askedBefore);
        Assert.Equal((true, 11), (video.LikedByCurrentUser, video.KPI.Likes));

        // Asked for after the change was done, this answer counts again, even though it takes the
        // heart back.
        _known.Update(Answer(likes: 15), _known.Now);
        Assert.Equal((false, 15), (video.LikedByCurrentUser, video.KPI.Likes));
    }

    [Fact]
    public async Task An_answer_from_before_a_video_became_private_does_not_open_it_again()
    {
        var video = _known.Update(Answer(likes: 10), _known.Now);
        var askedBefore = _known.Now;

        await _known.SendChange(video.Id, VideoChange.Access, () => Task.FromResult(true));
        video.Access = VideoAccess.Private;
        // Only the changed aspect is shielded: the late answer may not touch Access, but its 12
        // likes are taken over.
        _known.Update(Answer(likes: 12), askedBefore);

        Assert.Equal((VideoAccess.Private, 12), (video.Access, video.KPI.Likes));
    }

    [Fact]
    public async Task A_heart_on_its_way_does_not_hide_who_may_watch()
    {
        var video = _known.Update(Answer(likes: 10), _known.Now);
        var closed = Answer(likes: 10);
        closed.Access = VideoAccess.Private;

        await _known.SendChange(video.Id, VideoChange.Heart, () => Task.FromResult(_known.Update(closed, _known.Now)));

        Assert.Equal(VideoAccess.Private, video.Access);
    }

    private static Video Answer(long likes) => new() { Id = 1, KPI = new VideoKPI { Likes = likes } };
}
