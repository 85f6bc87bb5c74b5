namespace LocalServer.Safety;

/// <summary>Whether a text may be shown to others.</summary>
public class Moderation(ServerSettings settings)
{
    public bool Passes(string? text) =>
        text is null || settings.RefusedWord == "" || !text.Contains(settings.RefusedWord, StringComparison.OrdinalIgnoreCase);
}
