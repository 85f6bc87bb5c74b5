/*
 * Checks the failed state of ContentStates, which offers a button to try again and also raises
 * RetryRequested by itself after a while. The handlers in the tests play the owner of the list:
 * they count the requests and set the next state, which decides whether another attempt follows.
 */
using UIManaging.Common;

namespace Kavomi.Tests.UI;

public sealed class ContentStatesTests : IDisposable
{
    private readonly PieceBench _bench = new();

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void What_failed_is_asked_for_again_by_itself_while_it_is_in_view()
    {
        var states = _bench.Put<ContentStates>("SoundList", new(900, 900));
        var asked = 0;
        // Going back to Failed within the handler is what makes the next attempt due, so the count
        // rises until the object is inactive or content is shown.
        states.RetryRequested += () =>
        {
            asked++;
            states.Show(ContentState.Loading);
            states.Show(ContentState.Failed);
        };
        states.Show(ContentState.Failed);
        Assert.True(_bench.Shows("Try again"));

        _bench.StepUntil(() => asked == 2);
        states.SceneObject.SetActive(false);
        _bench.Step(600);
        Assert.Equal(2, asked);

        states.SceneObject.SetActive(true);
        _bench.StepUntil(() => asked == 3);
        states.Show(ContentState.Content);
        _bench.Step(600);
        Assert.Equal(3, asked);
        Assert.False(_bench.Shows("Try again"));
    }

    [Fact]
    public void A_tap_while_it_is_asked_for_anyway_asks_no_second_time()
    {
        var states = _bench.Put<ContentStates>("SoundList", new(900, 900));
        var asked = 0;
        // The state stays at Loading, so the first request is still open when the button is
        // tapped.
        states.RetryRequested += () =>
        {
            asked++;
            states.Show(ContentState.Loading);
        };
        states.Show(ContentState.Failed);
        _bench.StepUntil(() => asked == 1);

        _bench.Tap("Try again");

        Assert.Equal(1, asked);
        Assert.DoesNotContain(states.GetComponentsInChildren<Label>(), label => label.Text == "Try again");
    }
}
