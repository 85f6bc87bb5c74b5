using Common.ApplicationCore;
using Modules.Sound;
using Ravura.Authorization;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Results;
using Ravura.Services.UserProfile;

namespace Kavomi.Tests.App;

public class StoredLoginTests
{
    [Fact]
    public void Services_hear_of_a_login_that_is_ready_before_the_first_frame()
    {
        using var program = new OpenedProgram(EntryState.LoggedIn, backend => backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile())))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile())))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetSongsAsync), _ => Task.FromResult(new ArrayResult<SongInfo>([]))));

        program.WaitUntil(() => program.Get<MusicServicesInitializationManager>().IsInitialized);
    }
}
