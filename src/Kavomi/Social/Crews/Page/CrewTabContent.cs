/*
 * Base of the crew page's tabs: CrewPage takes the title for its tab bar, toggles visibility with
 * Show and Hide, and consults FollowsUpdates before filling a tab again.
 */
using Ravura.Models.ClientServer.Crews;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.Crews;

public abstract class CrewTabContent : BaseContextDataView<CrewModel>
{
    [Expected] private string _titleTerm = "";

    public string Title => Terms.Current.Get(_titleTerm);

    /// <summary>It is given the crew again at each change.</summary>
    public virtual bool FollowsUpdates => false;

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);
}
