namespace LocalServer.Identity;

/// <summary>Stands for e-mail and SMS: whoever runs the server reads the messages in its output and in "outbox.txt".</summary>
public class Outbox(ServerSettings settings, TimeProvider clock)
{
    private readonly string _path = Path.Combine(settings.DataFolder, "outbox.txt");
    private readonly Lock _lock = new();

    public void Send(string address, string text)
    {
        var line = $"{clock.GetUtcNow():u} to {address}: {text}";
        lock (_lock)
        {
            File.AppendAllText(_path, line + Environment.NewLine);
            Console.WriteLine(line);
        }
    }
}
