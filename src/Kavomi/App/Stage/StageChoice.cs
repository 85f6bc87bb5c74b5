namespace Kavomi.Stage;

public sealed record StageOption(string Name, Func<Task> Show)
{
    public StageOption(string name, Action show) : this(name, () =>
    {
        show();
        return Task.CompletedTask;
    })
    {
    }
}

/// <summary>One thing about the stage that can be chosen, with all that there is to choose from.</summary>
public sealed class StageChoice(string title, IEnumerable<StageOption> options)
{
    public string Title { get; } = title;

    public StageOption[] Options { get; } = [.. options];

    public int Index { get; private set; }

    public StageOption Current => Options[Index];

    /// <summary>Goes round at both ends.</summary>
    public Task Step(int by)
    {
        Index = (Index + by + Options.Length) % Options.Length;
        return Current.Show();
    }
}
