namespace Navigation.Core;

/// <summary>Names the pages of a scene, in the order in which they are made ready.</summary>
public sealed class ScenePagesRegister : Component
{
    [Expected] private Page[] _scenePages = [];

    public IReadOnlyList<Page> Pages => _scenePages;
}
