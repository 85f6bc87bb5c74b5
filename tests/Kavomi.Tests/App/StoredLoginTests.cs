/*
 * Checks what happens when the program starts with a login already stored. Each test opens the
 * program as logged in, with a backend that answers at once by completed tasks, and waits for the
 * music services to report that they are initialized. The second test lets the user's data fail at
 * first, to see that music which depends on it still arrives later.
 */
using Common.ApplicationCore;
using Modules.AssetsStoraging.Core;
using Modules.Sound;
using Ravura.Authorization;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Results;
using Ravura.Services.UserProfile;
using Ravura.Services._7Digital.Models.PlaylistModels;

namespace Kavomi.Tests.App;

public class StoredLoginTests
{
    [Fact]
    public void Services_hear_of_a_login_that_is_ready_before_the_first_frame()
    {
        // The answers are given to the constructor because the login is there from the start; set
        // up afterwards, they could come too late for the first requests.
        using var program = new OpenedProgram(EntryState.LoggedIn, backend => backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile())))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile())))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetSongsAsync), _ => Task.FromResult(new ArrayResult<SongInfo>([]))));

        program.WaitUntil(() => program.Get<MusicServicesInitializationManager>().IsInitialized);
    }

    [Fact]
    public void Licensed_music_comes_with_the_users_data_when_the_line_was_down_at_the_login()
    {
        // Read at each request for the user's data: the first answers fail, and later ones say
        // that music is enabled.
        var isLineBack = false;
        using var program = new OpenedProgram(EntryState.LoggedIn, backend => backend
            .OnGet(nameof(IRavura.IsLoggedIn), () => true)
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(isLineBack
                ? new ProfileResult<MyProfile>(new MyProfile { MusicEnabled = true })
                : new ProfileResult<MyProfile>("no connection")))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile())))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("", 404)))
            .On(nameof(IRavura.GetSongsAsync), _ => Task.FromResult(new ArrayResult<SongInfo>([])))
            .On(nameof(IRavura.GetExternalPlaylists), _ => Task.FromResult(ArrayResult<PlaylistInfo>.Success([new PlaylistInfo()]))));

        // Initialization has to finish even without the user's data. Waiting for it before the
        // line comes back makes sure that the login really took place offline.
        program.WaitUntil(() => program.Get<MusicServicesInitializationManager>().IsInitialized);
        isLineBack = true;

        // The test itself starts no new request: the program has to ask for the user's data again,
        // learn that music is enabled and fetch the one external playlist.
        program.WaitUntil(() => program.Get<IDataFetcher>().AllPlaylists.Count == 1);
    }
}
