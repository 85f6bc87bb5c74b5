namespace Engine;

/// <summary>A data object inside a component or asset that has something to do once all its members are there.</summary>
public interface ILoadable
{
    void OnLoaded();
}
