namespace UIManaging.Common;

/// <summary>A cell of a long list with room for some items side by side, or in a list that runs sideways for one.</summary>
internal sealed class ItemsRow : CellView
{
    public static ItemsRow MakeTemplate(SceneObject item, Transform holder, int itemsInRow, float spacing)
    {
        var row = SceneObject.CreateRect("Row", holder);
        row.SetActive(false);
        for (var i = 0; i < itemsInRow; i++)
        {
            var place = item.Copy(row.Transform).Rect!;
            place.Anchors = new Anchors(new((float)i / itemsInRow, 0), new((i + 1f) / itemsInRow, 1));
            place.Margin = new Padding(spacing * i / itemsInRow, 0, spacing * (itemsInRow - 1 - i) / itemsInRow, 0);
            place.SceneObject.SetActive(true);
        }

        return row.AddComponent<ItemsRow>();
    }

    /// <summary>Places without a model stay empty.</summary>
    public void Show<V, M>(IEnumerable<M> models, Action<V> bind) where V : BaseContextDataView<M>
    {
        using var model = models.GetEnumerator();
        foreach (var place in Transform.Children)
        {
            var isUsed = model.MoveNext();
            place.SceneObject.SetActive(isUsed);
            if (!isUsed) continue;

            var view = place.SceneObject.GetComponent<V>()!;
            view.Initialize(model.Current);
            bind(view);
        }
    }
}
