/*
 * Checks how the performance manager moves the camera's render scale with the frame rate and gives
 * the former scale back when it is switched off. The constructor sets 0.9 before the scene loads,
 * so that this is the scale to return to, and then calls the caught EventLoadingCompleted handler.
 * Each test fixes the frame time, steps the app and reads Camera.Quality.
 */
using Engine.Rendering;
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.RenderingPipelineManagement;

namespace Kavomi.Tests.Editor;

public sealed class RenderScaleTests : IDisposable
{
    private readonly AppWorld _app = AppWorld.WithDocuments(("app/scenes/Editor", """
        <scene name="Editor"><object is="EditorRenderingPerformanceManager" fps-target="27" render-scale-max="1" /></scene>
        """));

    private readonly SceneObject _editor;

    private bool _isHighQuality;

    public RenderScaleTests()
    {
        Action? loaded = null;
        var levels = StandIn<ILevelManager>.Create().OnAdd(nameof(ILevelManager.EventLoadingCompleted), args => loaded = (Action?)args[0]);
        var services = World.Current.Get<ProgramContainer>().Value;
        services.BindInstance(levels.OnRemove(nameof(ILevelManager.EventLoadingCompleted), _ => null).Object);
        services.BindInstance(
            StandIn<IRenderingPipelineManager>.Create().On(nameof(IRenderingPipelineManager.IsHighQuality), _ => _isHighQuality).Object);
        Camera.Quality.RenderScale = 0.9f;
        _editor = World.Current.Scenes.Load("app/scenes/Editor").Roots[0];
        loaded!();
    }

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Against a target of 27, a rate of 29 lets the scale rise to the scene's maximum of 1 and a
    /// rate of 20 brings it down to 0.3. In high quality it stays at 0.9 despite the 20.
    /// </summary>
    [Theory]
    [InlineData(29, false, 1f)]
    [InlineData(20, false, 0.3f)]
    [InlineData(20, true, 0.9f)]
    public void Only_a_machine_that_falls_behind_gets_a_coarser_picture(int framesPerSecond, bool isFilming, float scale)
    {
        _isHighQuality = isFilming;
        World.Current.Clock.Source = new FixedTimeSource(1.0 / framesPerSecond);

        _app.Step(15 * framesPerSecond);
        Assert.Equal(scale, Camera.Quality.RenderScale, precision: 3);

        _editor.SetActive(false);
        Assert.Equal(0.9f, Camera.Quality.RenderScale, precision: 3);
    }

    [Fact]
    public void The_rare_frames_of_a_minimised_program_say_nothing_of_the_machine()
    {
        World.Current.SetFocus(false);
        World.Current.Clock.Source = new FixedTimeSource(0.1);

        // Fifty frames of 0.1 seconds are ten a second, far below the target.
        _app.Step(50);

        Assert.Equal(0.9f, Camera.Quality.RenderScale, precision: 3);
    }
}
