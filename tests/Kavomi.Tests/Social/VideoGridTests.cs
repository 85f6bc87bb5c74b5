/*
 * Tests the grid of videos and the mark on a single profile item. A paged loader reads from a list
 * that plays the server, and the grid is compared with it by what lies where on screen. The item
 * test sets the shared VideoRatingStatusModel before the item is initialized, since the mark
 * depends on it.
 */
using Kavomi.Tests.UI;
using Navigation.Args;
using Navigation.Core;
using Modules.VideoStreaming.Feed;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Common;

namespace Kavomi.Tests.Social;

public sealed class VideoGridTests : IDisposable
{
    private readonly PieceBench _bench = new();
    /// <summary>
    /// Replaced during a test to let more videos appear between two pages.
    /// </summary>
    private List<int> _onServer = [9, 8, 7, 6];

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void Videos_that_come_later_fill_the_last_row()
    {
        _bench.Backend.On(nameof(IRavura.GetPublicVideoForAccount), call =>
        {
            // A page starts with the target video itself, or at the top without a target. Asked
            // from 6, the later page is 6, 5, 4, 3, and the 6 must not be shown twice.
            var start = call[1] is long target ? _onServer.IndexOf((int)target) : 0;
            return Task.FromResult(
                new EntitiesResult<Video>([.. _onServer.Skip(start).Take((int)call[2]!).Select(id => new Video { Id = id })]));
        });
        var loader = new RemoteUserVideoListLoader(
            _bench.Services.Resolve<VideoManager>(), _bench.Services.Resolve<PageManager>(), _bench.Backend.Object, userGroupId: 3);
        var grid = _bench.Put<VideoGrid>("VideoGrid", new(900, 1800));

        grid.Initialize(loader);
        _bench.Step(3);
        Assert.Equal([9, 8, 7, 6], Shown(grid));

        _onServer = [.. _onServer, 5, 4, 3];
        loader.DownloadNextPage();
        _bench.Step(3);
        Assert.Equal([9, 8, 7, 6, 5, 4, 3], Shown(grid));
    }

    [Theory]
    [InlineData(VideoAccess.Public, true)]
    [InlineData(VideoAccess.Private, false)]
    public void Only_what_everybody_may_see_waits_for_stars(VideoAccess access, bool waits)
    {
        // Level 7 is marked as sent in for both cases, so only the access of the video decides
        // whether "Being rated" appears.
        var sentIn = _bench.Services.Resolve<VideoRatingStatusModel>();
        (sentIn.LevelId, sentIn.IsCompleted) = (7, true);

        _bench.Put<ProfileVideoListItem>("ProfileVideoListItem").Initialize(
            new LevelPreviewItemArgs(new Video { LevelId = 7, Access = access }, onClick: null));
        _bench.Step();

        Assert.Equal(waits, _bench.Shows("Being rated"));
    }

    /// <summary>
    /// Reads the videos as the eye does, by position and not by their order in the hierarchy:
    /// higher rows first, as Y grows upwards, then from left to right. Items of one row need the
    /// same upper edge for this to work.
    /// </summary>
    private static IEnumerable<long> Shown(VideoGrid grid) => grid.GetComponentsInChildren<VideoListItem>()
        .OrderByDescending(item => ((RectTransform)item.Transform).GetWorldRect().YMax).ThenBy(
            item => ((RectTransform)item.Transform).GetWorldRect().XMin)
        .Select(item => item.ContextData!.Video!.Id);
}
