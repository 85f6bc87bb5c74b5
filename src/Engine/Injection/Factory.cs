/*
 * Makes new objects on request, with up to six typed arguments. Each generic factory only fixes
 * the argument types and hands the values on to Make, which asks the container for the product or,
 * when Source is set, calls that function instead. The container reaches a factory by injection,
 * so a factory must itself be injected before Create is called.
 */
namespace Engine.Injection;

/// <summary>Base of the factories, which make objects on request with collaborators from the container.</summary>
public abstract class FactoryBase
{
    [Inject] private Container _container = null!;

    /// <summary>Set when the products are copies of a template.</summary>
    public Func<Container, object>? Source { get; set; }

    /// <summary>
    /// Source receives only the container, and its result is cast, so a product that is not a T
    /// throws InvalidCastException.
    /// </summary>
    private protected T Make<T>(params object[] arguments) =>
        Source is null ? _container.Create<T>(arguments) : (T)Source(_container);
}

public class Factory<TProduct> : FactoryBase
{
    public virtual TProduct Create() => Make<TProduct>();
}

public class Factory<T1, TProduct> : FactoryBase
{
    public virtual TProduct Create(T1 first) => Make<TProduct>(first!);
}

public class Factory<T1, T2, TProduct> : FactoryBase
{
    public virtual TProduct Create(T1 first, T2 second) => Make<TProduct>(first!, second!);
}

public class Factory<T1, T2, T3, TProduct> : FactoryBase
{
    public virtual TProduct Create(T1 first, T2 second, T3 third) => Make<TProduct>(first!, second!, third!);
}

public class Factory<T1, T2, T3, T4, TProduct> : FactoryBase
{
    public virtual TProduct Create(T1 first, T2 second, T3 third, T4 fourth) => Make<TProduct>(first!, second!, third!, fourth!);
}

public class Factory<T1, T2, T3, T4, T5, TProduct> : FactoryBase
{
    public virtual TProduct Create(T1 first, T2 second, T3 third, T4 fourth, T5 fifth) =>
        Make<TProduct>(first!, second!, third!, fourth!, fifth!);
}

public class Factory<T1, T2, T3, T4, T5, T6, TProduct> : FactoryBase
{
    public virtual TProduct Create(T1 first, T2 second, T3 third, T4 fourth, T5 fifth, T6 sixth) =>
        Make<TProduct>(first!, second!, third!, fourth!, fifth!, sixth!);
}
