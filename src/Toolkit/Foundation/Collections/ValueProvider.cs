namespace Common;

/// <summary>A value whose listeners are given each new one.</summary>
public class ValueProvider<T>
{
    private T _value = default!;

    public event Action<T>? ValueChanged;

    public T Value
    {
        get => _value;
        set
        {
            if (EqualityComparer<T>.Default.Equals(_value, value)) return;

            _value = value;
            ValueChanged?.Invoke(value);
        }
    }
}
