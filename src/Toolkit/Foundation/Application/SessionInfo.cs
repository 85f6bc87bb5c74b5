using Engine.Files;

namespace Common.ApplicationCore;

public interface ISessionInfo
{
    /// <summary>The last run ended while the app was in front.</summary>
    bool PreviousSessionCrashed { get; }

    QMEnvironment Environment { get; }
}

/// <summary>Leaves a mark in the preferences while the app is in front; a mark found at the start tells of a crash.</summary>
public class SessionInfo : Component, ISessionInfo
{
    private const string SESSION_RUNNING_KEY = "session_is_running";

    private IEnvironmentInfo _environmentInfo = null!;

    public bool PreviousSessionCrashed => World.Current.Get<FormerRun>().HasCrashed;

    public QMEnvironment Environment => _environmentInfo.Environment;

    [Inject]
    public void Construct(IEnvironmentInfo environmentInfo) => _environmentInfo = environmentInfo;

    protected override void OnCreated()
    {
        World.Current.Get<FormerRun>();
        Mark();
    }

    protected override void OnApplicationFocus(bool hasFocus)
    {
        if (hasFocus) Mark();
        else Unmark();
    }

    protected override void OnApplicationQuit() => Unmark();

    private static void Mark() => Preferences.Current.Set(SESSION_RUNNING_KEY, 0);

    private static void Unmark() => Preferences.Current.Delete(SESSION_RUNNING_KEY);

    /// <summary>Outlasts the services, which "Try again" builds anew: the mark that they then find is this run's own.</summary>
    private sealed class FormerRun
    {
        public bool HasCrashed { get; } = Preferences.Current.Has(SESSION_RUNNING_KEY);
    }
}
