namespace Modules.WardrobeManaging;

/// <summary>Names a category of the wardrobe to begin with. Each environment has ids of its own.</summary>
public sealed class WardrobeCategoryData : DataAsset
{
    private static QMEnvironment _environment = QMEnvironment.Production;

    /// <summary>While it is open, the other categories are hidden.</summary>
    [Optional]
    public bool ShowAlone { get; set; }

    /// <summary>The first one of a guided dress-up.</summary>
    [Optional]
    public bool StartCategory { get; set; }

    [Expected] private List<EnvironmentCategoryData> _categoryDatas = [];

    public long CategoryId => Data.CategoryId;

    public long SubCategoryId => Data.SubCategoryId;

    private EnvironmentCategoryData Data
    {
        get
        {
            if (_categoryDatas.Find(data => data.Environment == _environment) is { } found) return found;

            Log.Info($"No wardrobe category Id for {_environment}. Providing Prod data");
            return _categoryDatas.First(data => data.Environment == QMEnvironment.Production);
        }
    }

    public static void SetEnvironment(QMEnvironment environment) => _environment = environment;
}

public sealed class EnvironmentCategoryData
{
    [Expected]
    public long CategoryId { get; set; }

    [Optional]
    public long SubCategoryId { get; set; }

    [Optional]
    public QMEnvironment Environment { get; set; } = QMEnvironment.Production;
}
