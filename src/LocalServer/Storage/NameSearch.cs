namespace LocalServer.Storage;

/// <summary>Finds what is named by a part of its name.</summary>
public static class NameSearch
{
    public static FormattableString Has(FormattableString name, string? part) => $"instr(lower({name}), lower({part ?? ""})) > 0";

    /// <summary>To order by: the very name first, then those that begin with what was typed.</summary>
    public static FormattableString Closeness(FormattableString name, string? typed) =>
        $"iif(lower({name}) = lower({typed ?? ""}), 0, min(instr(lower({name}), lower({typed ?? ""})), 2))";
}
