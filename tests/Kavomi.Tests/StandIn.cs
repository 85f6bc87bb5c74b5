using System.Reflection;

namespace Kavomi.Tests;

/// <summary>Answers the operations of a wide interface that a test needs, by their names; any other call fails.</summary>
public class StandIn<T> : DispatchProxy where T : class
{
    private readonly Dictionary<string, Func<object?[], object?>> _answers = [];

    public List<string> Calls { get; } = [];

    public T Object => (T)(object)this;

    public static StandIn<T> Create() => (StandIn<T>)(object)Create<T, StandIn<T>>();

    public StandIn<T> On(string operation, Func<object?[], object?> answer)
    {
        _answers[operation] = answer;
        return this;
    }

    protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
    {
        var name = targetMethod!.Name;
        Calls.Add(name);
        return _answers.TryGetValue(name, out var answer) ? answer(args!) : throw new NotSupportedException($"{typeof(T).Name}.{name}");
    }
}
