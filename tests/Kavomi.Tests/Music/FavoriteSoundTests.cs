/*
 * Checks what FavoriteSoundToggle does when the server fails to save a favourite. The bench
 * supplies the backend, a finger to tap with and the steps that let answers arrive. One test looks
 * at the mark and the number of requests, the other at the snack bars.
 */
using Kavomi.Tests.UI;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Pages.MusicSelection;
using UIManaging.SnackBarSystem;

namespace Kavomi.Tests.Music;

public sealed class FavoriteSoundTests : IDisposable
{
    private readonly PieceBench _bench = new();

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void A_sound_that_could_not_be_saved_is_not_marked_and_the_next_tap_tries_again()
    {
        _bench.Backend.On(nameof(IRavura.AddSoundToFavouriteList), _ => Task.FromResult(Result<FavouriteMusicInfo>.Error("no connection")));
        var favorite = _bench.Put<FavoriteSoundToggle>("FavoriteSoundToggle", new(112, 112));
        favorite.Initialize(new SoundItemModel(new SongInfo { Id = 1 }, isFavorite: false));

        // The request count has to rise with each tap while the mark stays off. A toggle that kept
        // the mark, or stayed busy after the error, would not ask a second time.
        foreach (var tries in new[] { 1, 2 })
        {
            _bench.Finger.Tap(favorite.SceneObject);
            _bench.Step(2);
            Assert.Equal((tries, false), (_bench.CountCalls(nameof(IRavura.AddSoundToFavouriteList)), favorite.IsFavorite));
        }
    }

    [Fact]
    public void That_a_sound_could_not_be_saved_is_told_once_also_when_the_line_comes_back()
    {
        _bench.Backend
            .On(nameof(IRavura.AddSoundToFavouriteList), _ => Task.FromResult(Result<FavouriteMusicInfo>.Error("no connection")))
            .On(nameof(IRavura.GetFavouriteSoundList), _ => Task.FromResult(new ArrayResult<FavouriteMusicInfo>([])));
        var favorite = _bench.Put<FavoriteSoundToggle>("FavoriteSoundToggle", new(112, 112));
        favorite.Initialize(new SoundItemModel(new SongInfo { Id = 1 }, isFavorite: false));
        var bars = _bench.Services.Resolve<SnackBarManager>();

        _bench.Finger.Tap(favorite.SceneObject);
        // Waits until the list of favourites is fetched after the failed save, and then two steps
        // more, so that a second message would have time to appear.
        _bench.StepUntil(() => _bench.CountCalls(nameof(IRavura.GetFavouriteSoundList)) > 0);
        _bench.Step(2);

        // Inactive bars are counted too, so a second message that is not showing yet would also
        // fail the test.
        Assert.Single(bars.GetComponentsInChildren<SnackBar>(includeInactive: true));
    }
}
