namespace Engine.Documents;

/// <summary>Marks where a template takes the objects that are written inside its use.</summary>
internal sealed class TemplateSlot : Component
{
    [Optional] public string Template { get; set; } = "";
}

/// <summary>An object inside a template that takes attributes of the template's uses, or is given to the components put on them.</summary>
internal sealed class TemplatePart : Component
{
    /// <summary>Names of attributes; "title:text" hands the attribute "title" to the member "text".</summary>
    [Optional]
    public string Takes { get; set; } = "";

    /// <summary>Names of the fields that want this object; those that have got it are gone.</summary>
    [Optional]
    public string Gives { get; set; } = "";

    /// <summary>The objects that take an attribute, and the members that it fills there.</summary>
    public static IEnumerable<(SceneObject Part, string Member)> FindAll(SceneObject root, string attribute)
    {
        foreach (var child in root.Transform.Children)
        {
            var part = child.SceneObject;
            if (part.GetComponent<TemplatePart>()?.MemberFor(attribute) is { } member) yield return (part, member);
            if (part.IsTemplateCopy) continue;

            foreach (var deeper in FindAll(part, attribute)) yield return deeper;
        }
    }

    private string? MemberFor(string attribute)
    {
        foreach (var word in Takes.Split(' '))
        {
            var colon = word.IndexOf(':');
            if (colon < 0 ? word == attribute : word.AsSpan(0, colon).SequenceEqual(attribute)) return word[(colon + 1)..];
        }

        return null;
    }
}
