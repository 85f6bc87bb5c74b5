namespace LocalServer.Life;

/// <summary>Decides for the people of the sample world.</summary>
public class SampleRandom(ServerSettings settings)
{
    private readonly Random _random = settings.SampleUsers.Seed is { } seed ? new Random(seed) : new Random();
    private readonly Lock _lock = new();

    public bool Is(double probability)
    {
        lock (_lock) return _random.NextDouble() < probability;
    }

    public int Below(int end)
    {
        lock (_lock) return _random.Next(end);
    }

    public T Pick<T>(IReadOnlyList<T> choice) => choice[Below(choice.Count)];

    /// <summary>One that isn't among those, unless they are all there already.</summary>
    public string PickOther(List<string> choice, List<string> those) =>
        Pick(choice.FindAll(text => !those.Contains(text)) is { Count: > 0 } others ? others : choice);

    public TimeSpan Between(int seconds, int moreSeconds) =>
        TimeSpan.FromSeconds((seconds + Below(moreSeconds - seconds + 1)) / settings.SampleUsers.Pace);
}
