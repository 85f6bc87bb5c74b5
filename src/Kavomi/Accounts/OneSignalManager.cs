namespace Modules.Notifications;

/// <summary>Registers the user for messages that reach a phone while the program is closed. A desktop has no such service.</summary>
public sealed class OneSignalManager : IUserDataOwner
{
    public QMEnvironment? Environment { get; private set; }

    /// <summary>Whom a message is for; the server knows users by their group.</summary>
    public string? ExternalUserId { get; private set; }

    public void Initialize(QMEnvironment environment) => Environment = environment;

    public void SetExternalUserId(string id) => ExternalUserId = id;

    public void ClearUserData() => ExternalUserId = null;
}
