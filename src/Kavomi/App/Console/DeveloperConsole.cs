/*
 * Shows log entries in the order they come and passes typed lines to ConsoleCommands, whose
 * answers return through the same log. Print listens from creation to destruction, so entries
 * gather while the console is closed, too; only scrolling needs it to be open.
 */
namespace Kavomi.DeveloperTools;

/// <summary>The last lines of the log, and a line for commands. What is typed is not shown again: it may be a password.</summary>
public sealed class DeveloperConsole : Component
{
    private const int MOST_LINES = 60;

    [Expected] private InputField _input = null!;
    [Expected] private Label _output = null!;
    [Expected] private Label _suggestions = null!;
    [Expected] private ScrollView _scroll = null!;

    [Inject] private Container _services = null!;

    private readonly Queue<string> _lines = new();

    protected override void OnCreated()
    {
        World.Current.Logged += Print;
        _input.OnValueChanged += Suggest;
        _input.OnSubmit += Run;
        Suggest("");
    }

    protected override void OnDestroyed() => World.Current.Logged -= Print;

    private void Suggest(string typed) => _suggestions.Text = string.Join("  ·  ", ConsoleCommands.Suggest(typed));

    private void Run(string line)
    {
        _input.Text = "";
        _services.Resolve<ConsoleCommands>().Run(line);
        // Selected again a frame later, so that the next command can be typed without a tap.
        RoutineSource.Instance.ExecuteWithFrameDelay(_input.Select);
    }

    private void Print(LogEntry entry)
    {
        var color = entry.Kind switch { LogKind.Log => "mint", LogKind.Warning => "sun", _ => "alarm" };
        // Without the replacement, a "<" in an entry could be read as a tag of the label.
        _lines.Enqueue($"<color={color}>{entry.Text.Replace('<', '‹')}</color>");
        // The 61st entry pushes out the first; an entry with several lines counts once.
        if (_lines.Count > MOST_LINES) _lines.Dequeue();
        _output.Text = string.Join('\n', _lines);
        if (IsActiveAndEnabled) _scroll.ScrollTo(() => _scroll.Range, 0.1, default);
    }
}
