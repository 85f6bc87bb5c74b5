using LocalServer.Economy;
using LocalServer.Life;

namespace LocalServer;

/// <summary>What a run of the server can be told: by its settings file, by "KAVOMI_…" variables or on the command line.</summary>
public class ServerSettings
{
    /// <summary>0 takes a free port.</summary>
    public int Port { get; set; }

    /// <summary>
    /// For a program that starts the server and holds its standard input open: when the program is gone, so is the server.
    /// </summary>
    public bool EndsWithInput { get; set; }

    public string DataFolder { get; set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Kavomi",
        "server");

    /// <summary>The folder with "world" and "texts"; found beside the program or above it when not given.</summary>
    public string? ContentFolder { get; set; }

    /// <summary>The client credential, "Server:" and the secret, that logins and registrations carry.</summary>
    public string ClientSecret { get; set; } = "";

    /// <summary>Host of the links under which videos are shared.</summary>
    public string WebHost { get; set; } = "";

    /// <summary>A text that holds this word does not pass moderation.</summary>
    public string RefusedWord { get; set; } = "";

    /// <summary>Accepts identity tokens of Apple and Google without checking them; for tests only.</summary>
    public bool UncheckedIdentities { get; set; }

    /// <summary>Lets people create characters in the first universe only, and so spares them the choice of one.</summary>
    public bool OneUniverse { get; set; }

    /// <summary>Nicknames of users who are kept out.</summary>
    public List<string> BlockedUsers { get; set; } = [];

    /// <summary>Nicknames of those who build the program and see more of it, such as errors.</summary>
    public List<string> Employees { get; set; } = [];

    /// <summary>The program that converts videos, sounds and pictures.</summary>
    public string Ffmpeg { get; set; } = "ffmpeg";

    public SampleUserSettings SampleUser { get; set; } = new();

    public SampleUsersSettings SampleUsers { get; set; } = new();

    public EconomyRules Economy { get; set; } = new();
}

/// <summary>The sample user who can sign in on a fresh server.</summary>
public class SampleUserSettings
{
    public string Name { get; set; } = "";
    public string Password { get; set; } = "";
}
