/*
 * Checks the order in which a UIElementWithPlaceholder calls its hooks as contents are loaded,
 * shown, cancelled and replaced. SampleElement writes its hooks into Told and answers a load with
 * Wait, so loading stays open until a test calls Complete. The tasks of InitializeAsync are not
 * awaited; the tests step frames instead.
 */
using UIManaging.Common;

namespace Kavomi.Tests.UI;

public sealed class PlaceholderElementTests : IDisposable
{
    private readonly AppWorld _app = new();
    private readonly SampleElement _element = new SceneObject("Element").AddComponent<SampleElement>();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Content_shows_once_it_is_wanted_and_there()
    {
        _app.Step();
        _element.ShowContent();
        _ = _element.InitializeAsync("a");
        _app.Step();
        Assert.Equal(["on", "load a"], _element.Told);

        // Showing was asked for before the load, so completion is what brings up the content.
        _element.Complete();
        _app.Step(2);
        Assert.Equal(["on", "load a", "show"], _element.Told);

        _element.CleanUp();
        Assert.Equal(["on", "load a", "show", "off", "clean"], _element.Told);
    }

    [Fact]
    public void A_new_content_waits_until_the_cancelled_one_has_gone()
    {
        _app.Step();
        using var first = new CancellationTokenSource();
        _ = _element.InitializeAsync("a", first.Token);
        first.Cancel();
        // The second request comes before a frame has passed to wind up the first. Both off and
        // cancelled must be told before b turns the element on.
        _ = _element.InitializeAsync("b");
        _app.Step(3);
        _element.Complete();
        _app.Step(2);

        // No show appears, because ShowContent was not called.
        Assert.Equal(["on", "load a", "off", "cancelled", "on", "load b"], _element.Told);
        Assert.True(_element.IsInitialized);
        Assert.Empty(_app.Logged);
    }

    [Fact]
    public void A_late_answer_for_a_former_content_is_known_by_its_token()
    {
        _app.Step();
        _ = _element.InitializeAsync("a");
        // The copied token stays tied to its source, so it reports the cancellation that CleanUp
        // brings.
        var former = _element.Token;

        _element.CleanUp();
        _ = _element.InitializeAsync("b");
        _element.Complete();
        _app.Step(2);

        Assert.True(_element.IsInitialized);
        Assert.Equal((true, false), (former.IsCancellationRequested, _element.Token.IsCancellationRequested));
    }

    [Fact]
    public void An_error_while_loading_leaves_the_element_usable()
    {
        _app.Step();
        // An empty model makes OnInitialize throw before it notes a load, so the list has on, off
        // and cancelled without one.
        _ = _element.InitializeAsync("");
        _app.Step(2);
        _ = _element.InitializeAsync("b");
        _element.Complete();
        _app.Step(2);

        Assert.Equal(["on", "off", "cancelled", "on", "load b"], _element.Told);
        Assert.Single(_app.Logged);
        Assert.True(_element.IsInitialized);
    }

    private sealed class SampleElement : UIElementWithPlaceholder<string>
    {
        public List<string> Told { get; } = [];

        public CancellationToken Token { get; private set; }

        public void Complete() => CompleteInitialization();

        protected override InitializationResult OnInitialize(string model, CancellationToken token)
        {
            if (model.Length == 0) throw new InvalidOperationException("There is nothing to load.");

            Told.Add("load " + model);
            Token = token;
            return InitializationResult.Wait;
        }

        protected override void OnShowContent() => Told.Add("show");

        protected override void OnCleanUp() => Told.Add("clean");

        protected override void OnActivated() => Told.Add("on");

        protected override void OnDeactivated() => Told.Add("off");

        protected override void OnInitializationCancelled() => Told.Add("cancelled");
    }
}
