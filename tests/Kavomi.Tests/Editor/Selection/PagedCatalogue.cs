using Extensions;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;
using UIManaging.Pages.LevelEditor.Selection;

namespace Kavomi.Tests.Editor.Selection;

/// <summary>An effect selector over a list of numbered effects, paged as the server does it. Answers can be held back.</summary>
internal sealed class PagedCatalogue
{
    public const int TAB = 1;

    private readonly Queue<Action> _heldAnswers = new();

    public PagedCatalogue(int count)
    {
        var ravura = StandIn<IRavura>.Create().On(nameof(IRavura.GetVfxListAsync), args => Answer(count, args));
        var data = StandIn<IDataFetcher>.Create().OnGet(nameof(IDataFetcher.MetadataStartPack), () => null)
            .OnGet(nameof(IDataFetcher.DefaultUserAssets), () => null);
        // The selector is passed as a function because the property is assigned only after this
        // loader factory is defined.
        VfxPaginationLoader Loader(PaginationLoaderType type, long? category, string? filter) =>
            new(new PaginationLoaderArgs(type, () => Selector, 1, category, filter, null), ravura.Object, data.Object);

        Selector = new VfxAssetSelector(new()
        {
            Categories = [new VfxCategory { Id = TAB, Name = "Sparkles" }],
            LoaderCreator = category => Loader(PaginationLoaderType.Category, category, null),
            SearchLoaderCreator = filter => Loader(PaginationLoaderType.Search, null, filter),
        });
        Selector.SetDefaultPageSize(8);
    }

    public VfxAssetSelector Selector { get; }

    public int Requests { get; private set; }

    public bool HoldsAnswers { get; set; }

    public bool Fails { get; set; }

    public long[] Shown => [.. Selector.GetItemsToShow(PaginationLoaderType.Category, TAB).Select(item => item.ItemId)];

    /// <summary>
    /// Both ends are included; last may be first - 1, which gives an empty array, but no lower.
    /// </summary>
    public static long[] Ids(int first, int last) => [.. Enumerable.Range(first, last - first + 1).Select(id => (long)id)];

    public void AnswerAll()
    {
        // Switched off first, so a request set off by one of these answers is not held in turn.
        HoldsAnswers = false;
        while (_heldAnswers.TryDequeue(out var answer)) answer();
    }

    private Task<ArrayResult<VfxInfo>> Answer(int count, object?[] args)
    {
        Requests++;
        var (target, next, previous) = ((int)((long?)args[0] ?? 1), (int)args[1]!, (int)args[2]!);
        // Example: target 20 with 8 before and 8 from it on gives 12 to 27; near the ends the
        // range is cut to 1 and count.
        var page = Ids(Math.Max(target - previous, 1), Math.Min(target + next - 1, count))
            .Select(id => new VfxInfo { Id = id, Name = id % 2 == 0 ? $"Race car {id}" : $"Oscar {id}", VfxCategoryId = TAB });
        // Even ids match "car" at the start of a word; "Oscar" only contains it.
        if (args[4] is string filter) page = page.Where(vfx => filter.ToWordStart()(vfx.Name));
        // Settled when the request is made: changing Fails later does not alter an answer already
        // held.
        var result = Fails ? ArrayResult<VfxInfo>.Error("no connection") : ArrayResult<VfxInfo>.Success([.. page]);
        if (!HoldsAnswers) return Task.FromResult(result);

        var held = new TaskCompletionSource<ArrayResult<VfxInfo>>();
        _heldAnswers.Enqueue(() => held.SetResult(result));
        return held.Task;
    }
}
