using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.AssetsManaging;

/// <summary>Adds a category to the server's: the effects that come with a body animation. Its negative id marks it.</summary>
public sealed class VfxCategoryRuntimeAdjuster(IDataFetcher dataFetcher) : IStartable, IDisposable
{
    private const int ID = -1;

    public void Initialize()
    {
        AddWithAnimationsCategory();

        // The editor can be reached before the start pack's files are all there.
        dataFetcher.MetadataPackFetched += AddWithAnimationsCategory;
    }

    public void Dispose()
    {
        dataFetcher.MetadataPackFetched -= AddWithAnimationsCategory;
        dataFetcher.MetadataStartPack?.VfxCategories?.RemoveAll(category => category.Id == ID);
    }

    private void AddWithAnimationsCategory()
    {
        if (dataFetcher.MetadataStartPack?.VfxCategories is not { } categories || categories.Exists(category => category.Id == ID)) return;

        categories.Add(new VfxCategory { Id = ID, Name = "With animations", SortOrder = -1 });
    }
}
