namespace Engine.Injection;

/// <summary>A component that writes down the bindings of its scene or of the object context around it.</summary>
public abstract class Installer : Component
{
    protected internal Container Container { get; internal set; } = null!;

    public abstract void InstallBindings();
}

/// <summary>Gives an object and all below it a container of their own, filled by the installers on the same object.</summary>
public sealed class ObjectContext : Component
{
    public Container? Container { get; private set; }

    internal Container Open(Container outer)
    {
        if (Container is not null) return Container;

        Container = new Container(outer);
        Container.Install(SceneObject.GetComponents<Installer>());
        return Container;
    }

    protected override void OnDestroyed() => Container?.Dispose();
}

/// <summary>The outermost container, which lasts as long as the program.</summary>
public sealed class ProgramContainer : IDisposable
{
    public Container Value { get; } = new();

    public void Dispose() => Value.Dispose();
}
