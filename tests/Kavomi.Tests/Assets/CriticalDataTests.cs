using System.Diagnostics;
using Modules.AssetsStoraging.Core;
using Ravura.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;

namespace Kavomi.Tests.Assets;

public sealed class CriticalDataTests
{
    private readonly List<TaskCompletionSource<StartPackResult<DefaultUserAssets>>> _requests = [];
    private readonly TaskCompletionSource<ArrayResult<WardrobeCategoriesForGender>> _categories = new();
    private readonly CriticalDataFetcher _fetcher;

    public CriticalDataTests() => _fetcher = new CriticalDataFetcher(StandIn<IRavura>.Create()
        .On(nameof(IRavura.GetMetadataStartPackAsync), _ => Task.FromResult(StartPackResult<MetadataStartPack>.Success(new())))
        .On(nameof(IRavura.GetWardrobeCategoriesPerGender), _ => _categories.Task)
        .On(nameof(IRavura.GetUserStartupAssetsDataAsync), _ =>
        {
            _requests.Add(new());
            return _requests[^1].Task;
        }).Object);

    [Fact]
    public void What_the_user_has_stays_until_the_new_state_is_there()
    {
        _fetcher.Fetch();
        Answer(0, template: 1);
        _categories.SetResult(new ArrayResult<WardrobeCategoriesForGender>([]));

        _fetcher.RefreshUserAssets();
        // The second refresh comes while request 1 is open, so the answer to request 1 may be out
        // of date. It must not replace template 1; request 2, there at the latest once request 1
        // is answered, brings the state that counts.
        _fetcher.RefreshUserAssets();
        Answer(1, template: 2);

        Assert.Equal(1, _fetcher.DefaultUserAssets?.TemplateId); // written before the second change

        Answer(2, template: 3);

        Assert.Equal(3, _fetcher.DefaultUserAssets?.TemplateId);
        Assert.True(_fetcher.IsFetched);
    }

    [Fact]
    public async Task A_refresh_that_got_no_answer_is_repeated()
    {
        _fetcher.RefreshUserAssets();
        _requests[0].SetResult(StartPackResult<DefaultUserAssets>.Failed("no connection"));
        // The repeat comes by itself after a failure and in real time, so the test polls for it.
        await Until(() => _requests.Count == 2);
        Answer(1, template: 2);

        await Until(() => _fetcher.DefaultUserAssets?.TemplateId == 2);
    }

    [Fact]
    public void A_reset_during_a_fetch_has_the_assets_asked_for_once_more()
    {
        _fetcher.Fetch();
        Answer(0, template: 1);

        // Answer 0 has arrived but the fetch still waits for the categories. The reset makes that
        // answer void, so the categories do not complete the fetch: request 1 has to be answered
        // first.
        _fetcher.ResetDefaultUserAssets();
        _categories.SetResult(new ArrayResult<WardrobeCategoriesForGender>([]));
        Assert.False(_fetcher.IsFetched);
        Answer(1, template: 2);

        Assert.Equal((true, 2), (_fetcher.IsFetched, _fetcher.DefaultUserAssets?.TemplateId));
    }

    /// <summary>
    /// Polls every 20 milliseconds and fails after three minutes, so a condition that is not met
    /// cannot hang the test run.
    /// </summary>
    private static async Task Until(Func<bool> isTrue)
    {
        var waited = Stopwatch.StartNew();
        while (!isTrue())
        {
            Assert.True(waited.Elapsed.TotalMinutes < 3, "it did not happen within three minutes");
            await Task.Delay(millisecondsDelay: 20);
        }
    }

    /// <summary>
    /// Continuations may run inside SetResult, as the task sources are made without
    /// RunContinuationsAsynchronously. The tests that assert straight after Answer lean on this.
    /// </summary>
    private void Answer(int request, long template) =>
        _requests[request].SetResult(StartPackResult<DefaultUserAssets>.Success(new DefaultUserAssets { TemplateId = template }));
}
