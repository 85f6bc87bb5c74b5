namespace Engine.UI;

/// <summary>Where the cells of a list lie, one after the other. Places are worked out only as far as they are asked for.</summary>
internal sealed class CellPlaces
{
    private readonly List<float> _sizes = [];
    private readonly List<float> _starts = [];

    public int Count => _sizes.Count;

    public float Spacing { get; set; }

    /// <summary>Room before the first cell.</summary>
    public float Before { get; set; }

    /// <summary>Room behind the last one.</summary>
    public float Behind { get; set; }

    public float Length => Count == 0 ? Before + Behind : EndOf(Count - 1) + Behind;

    public float SizeOf(int index) => _sizes[index];

    public float StartOf(int index)
    {
        while (_starts.Count <= index) _starts.Add(_starts.Count == 0 ? Before : _starts[^1] + _sizes[_starts.Count - 1] + Spacing);
        return _starts[index];
    }

    public float EndOf(int index) => StartOf(index) + _sizes[index];

    /// <summary>The first cell that ends behind a place; the last cell for places behind all.</summary>
    public int IndexAt(float place)
    {
        StartOf(Count - 1);
        var (low, high) = (0, Count - 1);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (EndOf(middle) <= place) low = middle + 1;
            else high = middle;
        }

        return low;
    }

    public void Resize(int index, float size)
    {
        _sizes[index] = size;
        Forget(index + 1);
    }

    public void Insert(int index, IEnumerable<float> sizes)
    {
        _sizes.InsertRange(index, sizes);
        Forget(index);
    }

    public void Remove(int index)
    {
        _sizes.RemoveAt(index);
        Forget(index);
    }

    public void Clear()
    {
        _sizes.Clear();
        _starts.Clear();
    }

    /// <summary>To be called after spacing or room before the cells have changed.</summary>
    public void Forget(int from = 0)
    {
        if (from < _starts.Count) _starts.RemoveRange(from, _starts.Count - from);
    }
}
