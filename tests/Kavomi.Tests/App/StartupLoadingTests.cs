using Navigation.Args;
using Ravura.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;

namespace Kavomi.Tests.App;

public sealed class StartupLoadingTests
{
    [Fact]
    public void A_start_that_lacks_something_goes_on_by_itself_once_the_server_answers()
    {
        // Both are captured by lambdas: isOnline is read at each request, so later attempts see
        // the change, and isDone is set by the page's action.
        var (isOnline, isDone) = (false, false);
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.DeleteTempFiles), _ => null)
            .On(nameof(IRavura.HasCached), _ => false)
            .On(nameof(IRavura.GetMetadataStartPackAsync), _ => Answer(new MetadataStartPack()))
            .On(nameof(IRavura.GetUserStartupAssetsDataAsync), _ => Answer(new DefaultUserAssets()))
            .On(nameof(IRavura.GetWardrobeCategoriesPerGender), _ => Task.FromResult(new ArrayResult<WardrobeCategoriesForGender>([]))));
        program.WaitForPage(PageId.OnBoardingPage);
        program.Pages.MoveNext(new LoadingPageArgs { OnDataFetchedAction = () => isDone = true });
        program.WaitForText("That didn't load");
        // The loading text must be gone while the error is shown.
        Assert.False(program.Shows("Setting the stage"));

        isOnline = true;
        program.WaitUntil(() => isDone);

        Task<StartPackResult<T>> Answer<T>(T pack) where T : class =>
            Task.FromResult(isOnline ? StartPackResult<T>.Success(pack) : StartPackResult<T>.Failed("no connection"));
    }
}
