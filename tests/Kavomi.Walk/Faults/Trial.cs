namespace Kavomi.Walk;

/// <summary>What happens to some of the requests that a deed sends.</summary>
/// <param name="Kinds">Several where they only read: most of that holds.</param>
internal sealed record Trial(string Deed, string[] Kinds, Fate Fate)
{
    public const string DONE_BEFORE = "done before";

    /// <summary>How often the deed was done without this kind of request.</summary>
    public int TimesUnsent { get; set; }

    /// <summary>The same visit has seen the deed succeed before: what that has left behind must not stand in the way.</summary>
    public bool IsDoneBefore { get; init; }

    public override string ToString() =>
        $"{Deed}: {(IsDoneBefore ? $"{DONE_BEFORE}: " : "")}{string.Join(" + ", Kinds)} {Fate.ToString().ToLowerInvariant()}";
}
