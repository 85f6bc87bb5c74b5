namespace UIManaging.Common;

/// <summary>Shows a row of models, each in a copy of one template. Views that are not needed now wait, switched off.</summary>
public class ViewSpawner : Component
{
    [Expected] private SceneObject _viewTemplate = null!;

    private readonly List<SceneObject> _views = [];
    private readonly List<SceneObject> _forgottenViews = [];

    public SceneObject ViewTemplate => _viewTemplate;

    public virtual IEnumerable<V> Spawn<T, V>(IEnumerable<T> models, bool disableAfter = true) where V : BaseContextDataView<T>
    {
        DestroyForgottenViews();
        var views = models.Select((model, index) => GetView<T, V>(model, index)).ToList();
        if (disableAfter) DisableAllAfterIndex(views.Count - 1);
        return views;
    }

    /// <summary>Releases the views in use, and forgets them when told so.</summary>
    public virtual void CleanUp<T, V>(bool clearViews = true) where V : BaseContextDataView<T>
    {
        foreach (var holder in _views)
        {
            if (holder.GetComponent<V>() is not { IsInitialized: true } view) return;
            view.CleanUp();
        }

        if (!clearViews) return;

        _forgottenViews.AddRange(_views);
        _views.Clear();
    }

    protected V GetView<T, V>(T model, int positionIndex) where V : BaseContextDataView<T>
    {
        if (positionIndex == _views.Count) _views.Add(_viewTemplate.Copy(Transform));

        _views[positionIndex].SetActive(true);
        var view = _views[positionIndex].GetComponent<V>()!;
        view.Initialize(model);
        return view;
    }

    protected void DisableAllAfterIndex(int index)
    {
        foreach (var holder in _views.Skip(index + 1)) holder.SetActive(false);
    }

    /// <summary>They stay until now, so that a page that slides away does not go blank.</summary>
    private void DestroyForgottenViews()
    {
        foreach (var holder in _forgottenViews)
        {
            holder.SetActive(false);
            holder.Destroy();
        }

        _forgottenViews.Clear();
    }
}
