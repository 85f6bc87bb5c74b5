using Common;
using Modules.FeaturesOpening;
using Navigation.Args;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.UsersManagement;

namespace Kavomi.Tests.Economy;

public class TasksPageTests
{
    [Fact]
    public async Task Who_has_published_enough_hears_that_the_editor_is_open()
    {
        var isOpen = false;
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetTasksAsync), _ => Task.FromResult(ArrayResult<TaskInfo>.Success([])))
            .On(nameof(IRavura.GetJoinedVotingTasksCount), _ => Task.FromResult(CountResult.Success(0)))
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Error("")))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.FetchImageAsync), _ => Task.FromResult<Result>(new SuccessResult()))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(
                new MyProfile { FeatureSettings = new FeatureSettings { AllowCreatingNewLevel = isOpen } }))));
        await program.Get<IAppFeaturesManager>().Initialize();
        program.Open(new TasksPageArgs());
        Assert.False(program.Shows("The editor is yours!"));

        program.Open(new VerificationCodeArgs());
        isOpen = true;
        await program.Get<LocalUserDataHolder>().RefreshUserInfoAsync();
        program.Open(new TasksPageArgs());
        program.WaitForText("The editor is yours!");
    }

    [Fact]
    public void The_picture_of_a_battle_is_asked_for_until_it_comes()
    {
        var requests = 0;
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetJoinedVotingTasks), _ => Task.FromResult(ArrayResult<TaskInfo>.Success([new TaskInfo { Name = "Space picnic" }])))
            .On(nameof(IRavura.GetJoinedVotingTasksCount), _ => Task.FromResult(CountResult.Success(1)))
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Error("")))
            .On(nameof(IRavura.GetTaskVideoListAsync), _ =>
            {
                requests++;
                return Task.FromResult(EntitiesResult<Video>.Error(""));
            }));
        program.Open(new TasksPageArgs(tabIndex: Constants.TasksPageTabs.IN_VOTING));
        program.WaitForText("Space picnic");
        program.WaitUntil(() => requests >= 2);
    }
}
