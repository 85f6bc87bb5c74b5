using Extensions;
using Modules.WardrobeManaging;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>One area of the wardrobe panel, with the item views that it has made.</summary>
public abstract class BaseWardrobePanelUIHolder : Component
{
    public bool IsShown => SceneObject.IsActiveInHierarchy;

    [Inject] protected ClothesCabinet ClothesCabinet { get; private set; } = null!;

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public abstract void Clear();

    protected static void DestroyAll<T>(List<T> items) where T : Component
    {
        foreach (var item in items.Where(item => item != null)) item.SceneObject.DestroyNow();
        items.Clear();
    }
}
