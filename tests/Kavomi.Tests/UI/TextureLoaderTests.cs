/*
 * Tests how a loader treats textures that arrive late, out of order or not at all. Load starts a
 * download that stays open, and Finish completes one by its number, so each test decides the order
 * of arrival. A texture that is replaced, outrun or cleared away has to be destroyed, which the
 * tests read from IsDestroyed.
 */
using UIManaging.Common;

namespace Kavomi.Tests.UI;

public sealed class TextureLoaderTests : IDisposable
{
    private readonly AppWorld _world = new();
    private readonly List<TaskCompletionSource<Texture?>> _downloads = [];
    private readonly RawImage _view = SceneObject.CreateRect("View").AddComponent<RawImage>();
    private readonly TextureLoader _loader;

    /// <summary>
    /// The loader gets the view and the way to show a texture. This must be in the constructor,
    /// since a field initialiser cannot use _view.
    /// </summary>
    public TextureLoaderTests() => _loader = new TextureLoader(_view, texture => _view.Texture = texture);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void The_newest_texture_takes_the_place_of_the_one_in_view_and_a_late_one_is_freed()
    {
        Load();
        var former = Finish(0);
        Load();
        Load();
        // The old picture stays in view while its successors are under way.
        Assert.Same(former, _view.Texture);

        // Download 2 was asked for last and arrives first; download 1 then comes too late and must
        // not replace it.
        var newest = Finish(2);
        var late = Finish(1);

        Assert.Same(newest, _view.Texture);
        Assert.Equal([true, true, false], new[] { former, late, newest }.Select(texture => texture.IsDestroyed));
    }

    [Fact]
    public void What_does_not_come_is_asked_for_again()
    {
        Load();
        _downloads[0].SetResult(null);

        // A null result makes the loader call the same function again, which adds the second entry
        // to the list.
        _world.StepUntil(() => _downloads.Count == 2);

        Assert.Same(Finish(1), _view.Texture);
    }

    [Fact]
    public void A_cleared_view_keeps_and_expects_nothing()
    {
        Load();
        var shown = Finish(0);
        Load();

        _loader.Clear();
        // This download was still open when the view was cleared; its texture must be destroyed on
        // arrival, not shown.
        var late = Finish(1);

        Assert.True(_loader.IsEmpty);
        Assert.Null(_view.Texture);
        Assert.True(shown.IsDestroyed && late.IsDestroyed);
    }

    /// <summary>
    /// Numbers follow the order of requests from 0, repeats by the loader included. The argument is
    /// ignored, so a download can be finished even after the loader has given it up.
    /// </summary>
    private void Load() => _loader.Load(_ =>
    {
        _downloads.Add(new TaskCompletionSource<Texture?>());
        return _downloads[^1].Task;
    });

    private Texture Finish(int download)
    {
        var texture = new Texture(2, 2);
        _downloads[download].SetResult(texture);
        // Gives the loader two frames to take up the result before the test looks.
        _world.Step(2);
        return texture;
    }
}
