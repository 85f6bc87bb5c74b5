namespace LocalServer.Web;

/// <summary>The person for whom the work is done: the token's user, or a sample user who acts by themselves.</summary>
public sealed class Caller
{
    private long? _id;

    /// <summary>Which of the user's logins the request comes from.</summary>
    public long Login { get; set; }

    /// <summary>What the client calls the device that it runs on; only requests for a login tell.</summary>
    public string Device { get; set; } = "";

    /// <summary>In which the user reads, as the request says it, such as "de-AT"; empty where nobody has said so.</summary>
    public string Language { get; set; } = "";

    public bool IsKnown => _id is not null;

    public long Id
    {
        get => _id ?? throw Refusal.NotSignedIn();
        set => _id = value;
    }
}
