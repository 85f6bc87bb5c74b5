/*
 * Checks the models behind the music selection: sound identity, cue rounding, searching, paging
 * through favourites, shared downloads and the first fetch of the gallery. A scripted server
 * answers from lists or from tasks that a test completes in the order it wants. Page cuts a list
 * by take and skip as a server would, and Finish steps the world until a task has ended.
 */
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.LoadingProfiles;
using Modules.AssetsStoraging.Core;
using Navigation.Core;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using Ravura.Services._7Digital;
using Ravura.Services._7Digital.Models;
using Ravura.Services.Advertising;
using UIManaging.Pages.MusicSelection;

namespace Kavomi.Tests.Music;

public sealed class MusicListTests : IDisposable
{
    private readonly AppWorld _world = new();
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so answers and recorded calls start
    /// empty.
    /// </summary>
    private readonly StandIn<IMusicRavura> _server = StandIn<IMusicRavura>.Create();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The ids are all 1, so only the kind can tell the song apart. A trending entry and a
    /// favourite count as the user sound they stand for.
    /// </summary>
    [Fact]
    public void A_sound_is_known_by_its_kind_and_its_id()
    {
        var userSound = new UserSoundFullInfo { Id = 1 };

        Assert.False(userSound.IsSameSound(new SongInfo { Id = 1 }));
        Assert.True(userSound.IsSameSound(new PlayableTrendingUserSound(new TrendingUserSound { UserSound = userSound })));
        Assert.True(userSound.IsSameSound(new FavouriteMusicInfo { Id = 1, Type = SoundType.UserSound }));
    }

    /// <summary>
    /// The window is 15 seconds long. 12.7 is cut to 12, while 7.9999 counts as 8. A start of 18 in
    /// 30 seconds is pulled back to 15, and 6 in 20.5 to 5.5, where the limit outweighs the whole
    /// second. A sound shorter than the window starts at 0.
    /// </summary>
    [Theory]
    [InlineData(12.7f, 60, 12_000)]
    [InlineData(7.9999f, 60, 8000)]
    [InlineData(18, 30, 15_000)]
    [InlineData(6, 20.5f, 5500)]
    [InlineData(1.5f, 10, 0)]
    public void A_cue_is_a_whole_second_that_leaves_room_for_the_window(float start, float length, int cue) =>
        Assert.Equal(cue, MusicCueSlider.GetActivationCue(start, length));

    [Fact]
    public void A_newer_search_overtakes_the_one_that_is_running()
    {
        var answers = new Dictionary<string, TaskCompletionSource<ArrayResult<SongInfo>>> { ["old"] = new(), ["new"] = new() };
        _server.On(nameof(IMusicRavura.GetSongsAsync), args => answers[(string)args[2]!].Task);
        var search = new SongSearchListModel(_server.Object, commercialOnly: false);

        Task[] searches = [search.SearchAsync("old"), search.SearchAsync("new")];
        // The newer search is answered first, and the late answer to the older one must not
        // replace or extend its result.
        answers["new"].SetResult(ArrayResult<SongInfo>.Success([new SongInfo { Id = 2 }]));
        answers["old"].SetResult(ArrayResult<SongInfo>.Success([new SongInfo { Id = 1 }]));
        _world.StepUntil(() => searches.All(task => task.IsCompleted));

        Assert.Equal([2], search.Items.Select(song => song.Id));
    }

    [Fact]
    public void A_second_search_begins_with_its_first_hit()
    {
        // The ids follow from the number of songs skipped, so a second search that kept the offset
        // of the first would not begin with id 1.
        _server.On(nameof(IMusicRavura.GetSongsAsync), args => Task.FromResult(ArrayResult<SongInfo>.Success(
            [.. Enumerable.Range((int)args[1]! + 1, (int)args[0]!).Select(id => new SongInfo { Id = id })])));
        var search = new SongSearchListModel(_server.Object, commercialOnly: false);

        foreach (var query in new[] { "old", "new" })
        {
            var request = search.SearchAsync(query);
            _world.StepUntil(() => request.IsCompleted);
        }

        Assert.Equal(1, search.Items[0].Id);
    }

    [Fact]
    public void Tracks_that_the_provider_refuses_are_left_out_and_no_page_comes_twice()
    {
        var hits = Enumerable.Range(1, 25).Select(id => new TrackInfo { ExternalTrackId = id });
        _server.On(nameof(IMusicRavura.SearchExternalTracks), args => Page(hits, take: args[1], skip: args[2]))
            .On(nameof(IMusicRavura.GetBatchTrackDetails), args => Task.FromResult(TracksDetailsResult.Success(
                [.. ((IEnumerable<long>)args[0]!).Where(id => id % 10 == 1).Select(id => new ExternalTrackInfo { Id = id })],
                [.. ((IEnumerable<long>)args[0]!).Where(id => id % 10 != 1).Select(id => new TrackError { ItemId = id })])))
            .On(nameof(IMusicRavura.GetTrackDetails), args => Task.FromResult((long)args[0]! == 5
                ? Result<ExternalTrackInfo>.Success(new ExternalTrackInfo { Id = 5 })
                : Result<ExternalTrackInfo>.Error("Refused")));
        var search = new TrackSearchListModel(_server.Object);

        Finish(search.SearchAsync("any"));
        // Asks for more pages after the first; a page fetched twice would show as repeated ids.
        for (var page = 0; page < 5; page++) Finish(search.SearchNextPageAsync());

        Assert.Equal([1, 5, 11, 21], search.Items.Select(track => track.Id));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(10)]
    public void No_favourite_is_missed_after_some_were_removed(int removed)
    {
        var favourites = Enumerable.Range(1, 15).Select(id => new FavouriteMusicInfo { Id = id }).ToList();
        _server.On(nameof(IMusicRavura.GetFavouriteSoundList), args => Page(favourites, take: args[0], skip: args[1]));
        var list = new FavoriteSoundsListModel(_server.Object, premiumEnabled: true, commercialOnly: false);
        list.DownloadNextPage();

        // The server's list moves up by the number removed. With n loaded and 2 removed, the next
        // unseen favourite is at index n - 2, so skipping n would miss two. The removed items stay
        // in the model, which is why all 15 are expected at the end.
        favourites.RemoveRange(0, removed);
        foreach (var item in list.ItemModels.Take(removed)) item.IsFavorite = false;
        list.DownloadNextPage();

        Assert.Equal(Enumerable.Range(1, 15), list.ItemModels.Select(item => (int)item.Sound.Id));
    }

    [Fact]
    public void A_page_full_of_licensed_favourites_does_not_hide_the_rest_from_a_user_without_a_licence()
    {
        // The first eleven are licensed and hidden from this user. A single call has to read on
        // past them until it finds number 12.
        var favourites = Enumerable.Range(1, 12)
            .Select(id => new FavouriteMusicInfo { Id = id, Type = id < 12 ? SoundType.ExternalSong : SoundType.Song });
        _server.On(nameof(IMusicRavura.GetFavouriteSoundList), args => Page(favourites, take: args[0], skip: args[1]));
        var list = new FavoriteSoundsListModel(_server.Object, premiumEnabled: false, commercialOnly: false);

        list.DownloadNextPage();

        Assert.Equal([12], list.ItemModels.Select(item => item.Sound.Id));
    }

    [Fact]
    public void A_shared_clip_download_goes_on_when_the_one_who_began_it_gives_up()
    {
        var (clip, first) = (new AudioClip("", 10, 1, 100), new TaskCompletionSource<Result<AudioClip>>());
        // The first request stays pending until the test cancels it, and a later one gets the clip
        // at once.
        _server.On(nameof(IMusicRavura.DownloadExternalTrackClip), _ =>
            _server.Calls.Count == 1 ? first.Task : Task.FromResult(Result<AudioClip>.Success(clip)));
        var provider = new Modules.Sound.LicensedMusicProvider(_server.Object, null!);

        _ = provider.GetExternalTrackClip(7);
        var waiter = provider.GetExternalTrackClip(7);
        // The cancelled result belongs to the first caller. The waiter must end up with the clip,
        // which takes a new request.
        first.SetResult(Result<AudioClip>.Cancelled());

        Assert.Same(clip, Finish(waiter).AudioClip);
    }

    [Fact]
    public void A_film_waits_for_a_licensed_track_that_the_line_has_lost_but_not_for_one_that_is_gone()
    {
        // The lost connection must lead to another try and the 404 must end the loading. An empty
        // queue shows that both answers were used; a third request would throw.
        var answers = new Queue<Result<AudioClip>>([Result<AudioClip>.Error("no connection"), Result<AudioClip>.Error("gone", 404)]);
        _server.On(nameof(IMusicRavura.DownloadExternalTrackClip), _ => Task.FromResult(answers.Dequeue()));
        var tracks = new ExternalTrackLoadProfile(null!, null!, new Modules.Sound.LicensedMusicProvider(_server.Object, null!));
        var assets = new AssetManager(new AssetServicesProvider([tracks]), null!) { WaitsForLine = true };

        var failure = "";
        _world.Step();
        assets.Load(new ExternalTrackInfo { Id = 7 }, new ExternalTrackLoadArgs(), onFailed: reason => failure = reason);
        _world.StepUntil(() => failure != "");

        Assert.Empty(answers);
    }

    [Fact]
    public void What_the_gallery_begins_with_comes_as_soon_as_the_line_is_back()
    {
        var isLineBack = false;
        var ravura = StandIn<IRavura>.Create().OnGet(nameof(IRavura.IsLoggedIn), () => true)
            .On(nameof(IRavura.GetPromotedSongs), _ => Answer(new PromotedSong()))
            .On(nameof(IRavura.GetSongsAsync), _ => Answer(new SongInfo()))
            .On(nameof(IRavura.GetFavouriteSoundList), _ => Answer(new FavouriteMusicInfo { Type = SoundType.UserSound }));
        var catalogue = StandIn<IDataFetcher>.Create().OnGet(nameof(IDataFetcher.AllSongs), () => new[] { new SongInfo() });
        var favorites = new SoundsFavoriteStatusCache(ravura.Object, null!);
        var gallery = new MusicDataProvider(ravura.Object, catalogue.Object, favorites);

        gallery.Initialize();
        Assert.Empty(gallery.PromotedSongs);
        // Answer reads this flag on each call, so requests repeated from here on succeed without
        // new scripting.
        isLineBack = true;
        Finish(gallery.Fetching);

        Assert.Equal((1, 1), (gallery.PromotedSongs.Count, gallery.CommercialSongs.Count));
        // Neither sound sets an id, so they match by the default id and by being user sounds.
        Assert.True(favorites.IsFavorite(new UserSoundFullInfo()));

        Task<ArrayResult<T>> Answer<T>(T only) =>
            Task.FromResult(isLineBack ? ArrayResult<T>.Success([only]) : ArrayResult<T>.Error("no answer"));
    }

    private static Task<ArrayResult<T>> Page<T>(IEnumerable<T> all, object? take, object? skip) =>
        Task.FromResult(ArrayResult<T>.Success([.. all.Skip((int)skip!).Take((int)take!)]));

    private void Finish(Task task) => _world.StepUntil(() => task.IsCompleted);

    /// <summary>
    /// The cast picks the overload without a result; without it the method would call itself
    /// endlessly. A failed task throws when Result is read.
    /// </summary>
    private T Finish<T>(Task<T> task)
    {
        Finish((Task)task);
        return task.Result;
    }
}
