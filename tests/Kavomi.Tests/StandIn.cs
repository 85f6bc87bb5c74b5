using System.Linq.Expressions;
using System.Reflection;

namespace Kavomi.Tests;

/// <summary>Answers the operations of a wide interface that a test needs; any other call fails.</summary>
public class StandIn<T> : DispatchProxy where T : class
{
    private readonly Dictionary<string, Func<object?[], object?>> _answers = [];
    private readonly Dictionary<MethodInfo, Func<object?[], object?>> _typedAnswers = [];

    public List<string> Calls { get; } = [];

    public T Object => (T)(object)this;

    public static StandIn<T> Create() => (StandIn<T>)(object)Create<T, StandIn<T>>();

    /// <summary>Answers this one operation, whatever the arguments; the compiler knows what it has to answer.</summary>
    public StandIn<T> On<TAnswer>(Expression<Func<T, TAnswer>> operation, Func<object?[], TAnswer> answer)
    {
        _typedAnswers[((MethodCallExpression)operation.Body).Method] = arguments => answer(arguments);
        return this;
    }

    /// <summary>Answers all operations of this name.</summary>
    public StandIn<T> On(string operation, Func<object?[], object?> answer)
    {
        _answers[operation] = answer;
        return this;
    }

    public StandIn<T> OnGet(string property, Func<object?> answer) => On($"get_{property}", _ => answer());

    public StandIn<T> OnAdd(string eventName, Func<object?[], object?> answer) => On($"add_{eventName}", answer);

    public StandIn<T> OnRemove(string eventName, Func<object?[], object?> answer) => On($"remove_{eventName}", answer);

    protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
    {
        var name = targetMethod!.Name;
        Calls.Add(name);
        return _typedAnswers.TryGetValue(targetMethod, out var answer) || _answers.TryGetValue(name, out answer)
            ? answer(args!)
            : throw new NotSupportedException($"{typeof(T).Name}.{name}");
    }
}
