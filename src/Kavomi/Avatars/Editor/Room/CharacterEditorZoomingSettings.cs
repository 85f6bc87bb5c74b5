using Modules.PhotoBooth;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Which part of the body is framed for which part of the wardrobe.</summary>
public sealed class CharacterEditorZoomingSettings : DataAsset
{
    [Expected] public List<ZoomingSetting> ZoomingSettings { get; set; } = [];

    public BodyDisplayMode GetDisplayMode(long categoryId, IReadOnlyCollection<long>? subCategoryIds)
    {
        return ZoomingSettings.Find(Matches)?.BodyDisplayMode ?? BodyDisplayMode.FullBody;

        bool Matches(ZoomingSetting setting) =>
            subCategoryIds?.Contains(setting.Id) == true || (setting.ForWholeCategory && setting.Id == -categoryId);
    }

    public sealed class ZoomingSetting
    {
        /// <summary>The id of a sub-category, or the negated id of a whole category.</summary>
        [Expected] public long Id { get; set; }

        [Expected] public BodyDisplayMode BodyDisplayMode { get; set; }
        [Optional] public bool ForWholeCategory { get; set; }
    }
}
