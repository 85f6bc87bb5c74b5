namespace Tarnel.Rx;

/// <summary>Something that tells when it changes.</summary>
public interface IReactive
{
    event Action OnChanged;
}

public interface IReadonlyReactiveProperty<out T> : IReactive
{
    T Value { get; }
}

public interface IReactiveProperty<T> : IReadonlyReactiveProperty<T>
{
    new T Value { get; set; }
}

/// <summary>A value that tells its listeners when it becomes a different one.</summary>
public class ReactiveProperty<T> : IReactiveProperty<T>
{
    private T _value = default!;

    public event Action? OnChanged;

    public T Value
    {
        get => _value;
        set
        {
            if (EqualityComparer<T>.Default.Equals(_value, value)) return;

            _value = value;
            OnChanged?.Invoke();
        }
    }
}
