namespace Kavomi.Walk;

/// <summary>What happens to some of the requests that a deed sends.</summary>
/// <param name="Kinds">Several where they only read: most of that holds.</param>
internal sealed record Trial(string Deed, string[] Kinds, Fate Fate)
{
    /// <summary>How often the deed was done without this kind of request.</summary>
    public int TimesUnsent { get; set; }

    public override string ToString() => $"{Deed}: {string.Join(" + ", Kinds)} {Fate.ToString().ToLowerInvariant()}";
}
