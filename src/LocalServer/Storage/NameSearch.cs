using Extensions;

namespace LocalServer.Storage;

/// <summary>Finds what is named by a part of its name.</summary>
public static class NameSearch
{
    public static FormattableString Has(FormattableString name, string? typed) => $"instr(fold({name}), {typed.ToSearchedName()}) > 0";

    /// <summary>To order by: the very name first, then those that begin with what was typed.</summary>
    public static FormattableString Closeness(FormattableString name, string? typed)
    {
        var wanted = typed.ToSearchedName();
        return $"iif(fold({name}) = {wanted}, 0, min(instr(fold({name}), {wanted}), 2))";
    }
}
