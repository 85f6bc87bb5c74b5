namespace Kavomi.Walk;

/// <summary>Something that a user does again and again, and by what one sees that it is done.</summary>
/// <param name="Do">Begins where the deed has failed or <see cref="Prepare"/> has led, and only touches.</param>
/// <param name="IsDone">What the screen shows.</param>
internal sealed record Deed(string Name, Action Do, Func<bool> IsDone)
{
    /// <summary>Leads to where the deed begins, whatever was done before. Nothing goes wrong meanwhile.</summary>
    public Action Prepare { get; init; } = () => { };

    /// <summary>What the server holds of it, such as the user's videos.</summary>
    public Func<int>? Count { get; init; }

    /// <summary>By how much the count grows each time.</summary>
    public int Growth { get; init; } = 1;

    /// <summary>
    /// Only for what takes work: whether the program has kept it until after a start, such as a text in its field, for when it has not
    /// arrived. False where the program offers it by itself.
    /// </summary>
    public Func<bool>? IsFoundAgain { get; init; }

    /// <summary>What others may do to what it uses, while it is under way.</summary>
    public Meanwhile[] Meanwhile { get; init; } = [];

    /// <summary>Only for what takes work: whether it is still there when others have made the deed impossible.</summary>
    public Func<bool>? IsKept { get; init; }

    /// <summary>Whether it has reached somebody for whom it isn't meant, such as a private video the public.</summary>
    public Func<bool>? HasLeaked { get; init; }

    /// <summary>
    /// How often it can be done in one visit, such as a purchase of what nobody can buy twice. 0 for what is only tried while others act.
    /// </summary>
    public int Times { get; init; } = int.MaxValue;
}
