using Common.RavuraAdapter;
using Kavomi.Tests.UI;
using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Kavomi.Tests.Creation;

public sealed class RemixTests : IDisposable
{
    private readonly PieceBench _bench = new();

    public void Dispose() => _bench.Dispose();

    [Theory]
    [InlineData("connection refused", "That didn't work. Check your connection, then try again.")]
    [InlineData("""{"ErrorCode":"NotFound"}""", "Video was deleted or set to private. Can't remix")]
    public void Who_cannot_remix_learns_why_and_can_try_again(string error, string message)
    {
        var canTapAgain = false;
        _bench.Backend.On(nameof(IRavura.GetVideoAsync), _ => Task.FromResult(new SingleEntityResult<Video>(error)));
        var levels = StandIn<ILevelService>.Create()
            .On(nameof(ILevelService.GetLevelAsync), _ => Task.FromResult(new LevelResult { ErrorMessage = error }));
        var universes = StandIn<IUniverseManager>.Create().On(nameof(IUniverseManager.SelectUniverse), args =>
        {
            ((Action<Universe>)args[0]!)(new Universe());
            return null;
        });
        var setup = new RemixLevelSetup(
            _bench.Services.Resolve<PopupManager>(), _bench.Backend.Object, _bench.Services.Resolve<SnackBarHelper>(), levels.Object,
            StandIn<IScenarioManager>.Create().Object, _bench.Services.Resolve<LoadingOverlayLocalization>(), universes.Object);

        setup.Setup(new Video { Id = 1, LevelId = 2 }, () => canTapAgain = true);

        _bench.StepUntil(() => canTapAgain);
        _bench.StepUntil(() => World.Current.Scenes.All.SelectMany(scene => scene.Roots)
            .SelectMany(root => root.GetComponentsInChildren<Label>()).Any(label => label.Text == message));
    }
}
