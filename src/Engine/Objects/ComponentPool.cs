namespace Engine;

/// <summary>Lends copies of a template and keeps those that come back, switched off, below one holder.</summary>
public sealed class ComponentPool<T>(SceneObject template, Transform holder, int maxKept = int.MaxValue) where T : Component
{
    private readonly List<T> _kept = [];

    public T Spawn()
    {
        _kept.RemoveAll(static item => item == null);
        var item = _kept.Count > 0 ? _kept[^1] : template.Copy(holder).GetComponent<T>()!;
        _kept.Remove(item);
        item.SceneObject.SetActive(true);
        return item;
    }

    /// <exception cref="InvalidOperationException">It is back already.</exception>
    public void Despawn(T item)
    {
        if (_kept.Contains(item)) throw new InvalidOperationException($"{item} is in its pool already.");

        item.SceneObject.SetActive(false);
        if (_kept.Count >= maxKept)
        {
            item.SceneObject.Destroy();
            return;
        }

        item.Transform.SetParent(holder, keepWorldPlace: false);
        _kept.Add(item);
    }
}
