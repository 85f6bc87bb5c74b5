using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.UsersManagement;

namespace Kavomi.Tests.Social;

public class LocalUserTests
{
    [Fact]
    public void A_late_answer_brings_no_former_balance_back()
    {
        var answers = new List<TaskCompletionSource<Result<UserBalance>>>();
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetUserBalance), _ =>
        {
            answers.Add(new());
            return answers[^1].Task;
        }));
        var me = program.Get<LocalUserDataHolder>();

        _ = me.UpdateBalance();
        _ = me.UpdateBalance();
        // The newer request is answered first, with 75, and the older one after it, with 50. A
        // holder that kept whatever arrives last would end at 50.
        answers[1].SetResult(Result<UserBalance>.Success(new UserBalance { SoftCurrencyAmount = 75 }));
        answers[0].SetResult(Result<UserBalance>.Success(new UserBalance { SoftCurrencyAmount = 50 }));
        program.Rest(0.1f);

        Assert.Equal(new Money(75), me.UserBalance.Money);
    }

    [Fact]
    public void A_late_profile_does_not_undo_the_choice_of_another_character()
    {
        var answers = new List<TaskCompletionSource<ProfileResult<Profile>>>();
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetMyProfile), _ =>
        {
            answers.Add(new());
            return answers[^1].Task;
        }));
        var me = program.Get<LocalUserDataHolder>();
        // Whatever the start of the program asks for gets its turn here, so that answers[^1]
        // belongs to the download below.
        program.Rest(0.1f);
        _ = me.DownloadProfile(refreshUserInfo: false);
        Answer(character: 1);

        // This download sets out before character 2 is chosen, so its answer still carries
        // character 1 and must not replace the choice.
        _ = me.DownloadProfile(refreshUserInfo: false);
        me.SetMainCharacter(new CharacterInfo { Id = 2 });
        Answer(character: 1);
        Assert.Equal(2, me.UserProfile!.MainCharacter.Id);

        // SetResult throws on a task that is already answered. This line therefore also proves
        // that the stale answer made the holder ask for the profile once more.
        Answer(character: 2);
        Assert.Equal(2, me.UserProfile.MainCharacter.Id);

        void Answer(long character)
        {
            answers[^1].SetResult(new ProfileResult<Profile>(new Profile { MainCharacter = new CharacterInfo { Id = character } }));
            program.Rest(0.1f);
        }
    }

    [Fact]
    public async Task A_lost_answer_is_made_up_for_also_when_the_former_user_still_waited_for_his()
    {
        // The cast makes the variable nullable, since the test takes the user away later by
        // setting it to null.
        var (user, isLost) = ((UserProfile?)new UserProfile(), true);
        using var program = new OpenedProgram(backend => backend
            .OnGet(nameof(IRavura.Profile), () => user).OnGet(nameof(IRavura.IsLoggedIn), () => true)
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(isLost
                ? new ProfileResult<MyProfile>("no connection")
                : new ProfileResult<MyProfile>(new MyProfile { Bio = "Hi" }))));
        var me = program.Get<LocalUserDataHolder>();

        await me.RefreshUserInfoAsync();
        ((IUserDataOwner)me).ClearUserData();
        user = null;
        await me.RefreshUserInfoAsync();
        // From here on the server would answer, but the test asks no more. The bio can become "Hi"
        // only if the holder repeats the lost request by itself, although the first user's refresh
        // had failed too before his data was cleared.
        isLost = false;

        program.WaitUntil(() => me.Bio == "Hi");
    }

    [Fact]
    public async Task A_name_holds_also_when_the_answer_to_it_got_lost()
    {
        var known = new Profile { MainGroupId = 5, NickName = "sunny" };
        using var program = new OpenedProgram(backend => backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile())))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(known)))
            .On(nameof(IRavura.UpdateUsername), arguments =>
            {
                // The server takes the new name and yet the reply is an error. GetMyProfile is the
                // one answer that gives the name away, so an Ok result has to rest on reading the
                // profile again.
                known = new Profile { MainGroupId = 5, NickName = (string)arguments[0]! };
                return Task.FromResult(new UpdateUsernameResult { ErrorDetails = "no connection" });
            }));
        var me = program.Get<LocalUserDataHolder>();

        var result = await me.UpdateUserName("sunny.dances");

        Assert.Equal((true, "sunny.dances"), (result.Ok, me.NickName));
    }

    [Fact]
    public void The_server_hears_of_the_main_character_although_the_line_was_down()
    {
        using var world = new AppWorld();
        var (isLost, known) = (true, 0L);
        var backend = StandIn<IRavura>.Create().OnGet(nameof(IRavura.Profile), () => new UserProfile());
        backend.On(nameof(IRavura.UpdateUserMainCharacter), arguments =>
        {
            if (!isLost) known = (long)arguments[0]!;
            return Task.FromResult<Result>(isLost ? new ErrorResult("no connection") : new SuccessResult());
        });

        CreateUsersManager(backend.Object).UpdateMainCharacterIdForLocalUserOnServer(characterId: 7, universeId: 1);
        isLost = false;

        world.StepUntil(() => known == 7);
    }

    [Fact]
    public void The_last_choice_is_the_main_character_also_when_the_one_before_has_to_be_told_again()
    {
        using var world = new AppWorld();
        // Only ids that got through are noted, in the order in which the server heard them.
        var (isLost, told) = (true, new List<long>());
        var backend = StandIn<IRavura>.Create().OnGet(nameof(IRavura.Profile), () => new UserProfile());
        backend.On(nameof(IRavura.UpdateUserMainCharacter), arguments =>
        {
            if (isLost) return Task.FromResult<Result>(new ErrorResult("no connection"));

            told.Add((long)arguments[0]!);
            return Task.FromResult<Result>(new SuccessResult());
        });
        var users = CreateUsersManager(backend.Object);
        world.Step(); // from here on the world's main thread takes the answers

        users.UpdateMainCharacterIdForLocalUserOnServer(characterId: 7, universeId: 1);
        isLost = false;
        // 8 gets through while 7 still has to be repeated. The wait below accepts 7, 8 or 8, 7, 8,
        // but not 8, 7, which would leave the server with the older choice.
        users.UpdateMainCharacterIdForLocalUserOnServer(characterId: 8, universeId: 2);

        world.StepUntil(() => told.Contains(7) && told[^1] == 8);
    }

    [Fact]
    public void A_profile_that_was_read_before_the_server_knew_the_main_character_does_not_stay()
    {
        var (known, told) = (1L, new TaskCompletionSource<Result>());
        using var program = new OpenedProgram(backend => backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.UpdateUserMainCharacter), _ => told.Task)
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(
                new ProfileResult<Profile>(new Profile { MainCharacter = new CharacterInfo { Id = known } }))));
        var me = program.Get<LocalUserDataHolder>();
        program.Get<UsersManager>().UpdateMainCharacterIdForLocalUserOnServer(characterId: 2, universeId: 1);
        // The update is still unanswered, so this read brings character 1, although 2 has been
        // chosen.
        _ = me.DownloadProfile(refreshUserInfo: false);
        program.WaitUntil(() => me.UserProfile?.MainCharacter.Id == 1);

        // Set before the update is answered, because whatever waits for that answer may read the
        // profile at once and would otherwise find 1 again.
        known = 2;
        told.SetResult(new SuccessResult());

        program.WaitUntil(() => me.UserProfile?.MainCharacter.Id == 2);
    }

    /// <summary>
    /// Manager, holder and fetcher share one backend. The holder's second dependency is null, so
    /// only paths that do without it can be tested this way.
    /// </summary>
    private static UsersManager CreateUsersManager(IRavura backend) =>
        new(backend, new LocalUserDataHolder(backend, null!, new UserProfileFetcher(backend)));
}
