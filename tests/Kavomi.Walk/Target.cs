namespace Kavomi.Walk;

/// <summary>Something on the screen that a user looks for. A plain string is the text that it shows, in English.</summary>
internal sealed class Target(string description, Func<IEnumerable<SceneObject>> find)
{
    /// <summary>Everything active that fits, in the order of drawing.</summary>
    public IEnumerable<SceneObject> Candidates => find();

    public static implicit operator Target(string text) =>
        Of<Label>(label => Translation.ToEnglish(label).Contains(text)).As($"the text \"{text}\"");

    public static implicit operator Target(Component component) => new(component.GetType().Name, () => Active(component.SceneObject));

    public static Target Containing(string part) =>
        Of<Label>(label => Translation.ToEnglish(label).Any(text => text.Contains(part))).As($"a text with \"{part}\"");

    public static Target Named(string name) => Of<RectTransform>(rect => rect.SceneObject.Name == name).As($"the object {name}");

    public static Target Of<T>(Func<T, bool>? fits = null) where T : Component =>
        new($"a {typeof(T).Name}", () => All<T>().Where(fits ?? (_ => true)).Select(component => component.SceneObject));

    /// <summary>The active components of a kind, in all scenes.</summary>
    public static IEnumerable<T> All<T>() where T : Component =>
        World.Current.Scenes.All.Append(World.Current.Scenes.Lasting).Distinct()
            .SelectMany(scene => scene.Roots).SelectMany(root => root.GetComponentsInChildren<T>());

    /// <summary>Only the one at this index among those that fit.</summary>
    public Target At(int index) => new($"{description} number {index}", () => find().Skip(index).Take(1));

    public Target Inside(Target outer) => new($"{description} inside {outer}", () =>
    {
        var around = outer.Candidates.ToArray();
        return find().Where(found => around.Any(parent => Reach.IsWithin(found, parent)));
    });

    public override string ToString() => description;

    private static SceneObject[] Active(SceneObject known) => known != null && known.IsActiveInHierarchy ? [known] : [];

    private Target As(string other) => new(other, find);
}
