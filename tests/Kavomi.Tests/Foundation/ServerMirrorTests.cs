/*
 * Tests how ServerMirror chooses among answers that come late, out of order or not at all. Each
 * request the mirror sends is stored as an open task in _requests, and the tests complete these by
 * index, so they decide the order of the answers. _shown holds the value the mirror last accepted.
 */
using Common.Backend;
using Ravura.Results;

namespace Kavomi.Tests.Foundation;

public sealed class ServerMirrorTests : IDisposable
{
    private readonly AppWorld _app = new();
    private readonly List<TaskCompletionSource<Result<int>>> _requests = [];
    private readonly ServerMirror<Result<int>> _mirror;
    private int _shown;

    public ServerMirrorTests() => _mirror = new ServerMirror<Result<int>>(
        _ =>
        {
            _requests.Add(new TaskCompletionSource<Result<int>>());
            return _requests[^1].Task;
        },
        answer => _shown = answer.Model);

    public void Dispose() => _app.Dispose();

    [Fact]
    public void The_answer_to_the_newest_request_stays()
    {
        _ = _mirror.Refresh();
        _ = _mirror.Refresh();

        // Request 1 is the newer one, so the 50 that arrives afterwards for request 0 is dropped.
        Answer(1, 75);
        Answer(0, 50);

        Assert.Equal(75, _shown);
    }

    [Fact]
    public void Who_waits_for_an_answer_from_before_a_change_gets_a_newer_one()
    {
        var reading = _mirror.Refresh();
        _mirror.Outdate();

        // This answer dates from before Outdate, so it is not shown, and the waiting caller is
        // carried over to a second request.
        Answer(0, 50);
        Assert.Equal((0, false), (_shown, reading.IsCompleted));
        Answer(1, 75);

        Assert.Equal((75, true), (_shown, reading.IsCompleted));
    }

    [Fact]
    public void A_lost_answer_is_made_up_for_unless_somebody_else_asks()
    {
        var timesCaughtUp = 0;
        _mirror.CaughtUp += () => timesCaughtUp++;
        _ = _mirror.Refresh();
        // After the failure the mirror sends request 1 by itself, and its success raises CaughtUp.
        _requests[0].SetResult(Result<int>.Error("no connection"));
        Answer(1, 50);
        Assert.Equal((50, 1), (_shown, timesCaughtUp));

        _ = _mirror.Refresh();
        _requests[2].SetResult(Result<int>.Error("no connection"));
        // The failure of request 2 has already led to request 3, so this call is request 4. When 3
        // fails too, no further request is sent, and the success of 4 does not count as catching
        // up.
        _ = _mirror.Refresh();
        _requests[3].SetResult(Result<int>.Error("no connection"));
        Answer(4, 75);

        Assert.Equal((75, 1, 5), (_shown, timesCaughtUp, _requests.Count));
    }

    private void Answer(int request, int value) => _requests[request].SetResult(Result<int>.Success(value));
}
