using Extensions;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.Common;
using UIManaging.Pages.SeasonPage;

namespace UIManaging.Pages.Tasks;

/// <summary>Bright while there is something to earn; a season's task shows the picture of the season.</summary>
public sealed class TaskHeaderBackground : Component
{
    [Expected] private SceneObject _activeBackground = null!;
    [Expected] private SceneObject _inactiveBackground = null!;
    [Expected] private SeasonThumbnailBackground _seasonBackground = null!;

    public void Setup(TaskType taskType, bool isActive)
    {
        _activeBackground.SetActive(isActive);
        _inactiveBackground.SetActive(!isActive);
        var isOfSeason = isActive && taskType == TaskType.Season;
        _seasonBackground.SetActive(isOfSeason);
        if (isOfSeason) _seasonBackground.LoadAndShow(Resolution._512x512);
    }
}
