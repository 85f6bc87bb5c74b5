namespace Engine.Device;

public enum ShareResult
{
    Unknown = 0,

    /// <summary>Also when the content was copied or saved.</summary>
    Shared = 1,
    NotShared = 2,
}

public sealed record ShareContent(string Text, string Link, IReadOnlyList<string> Files);

/// <summary>Offers a text, a link or files to the world outside the program.</summary>
public sealed class ShareSheet
{
    private readonly List<string> _files = [];
    private string _text = "";
    private string _link = "";
    private Action<ShareResult>? _callback;

    public ShareSheet Clear()
    {
        _files.Clear();
        (_text, _link, _callback) = ("", "", null);
        return this;
    }

    public ShareSheet SetText(string text)
    {
        _text = text;
        return this;
    }

    public ShareSheet SetLink(string link)
    {
        _link = link;
        return this;
    }

    public ShareSheet AddFile(string path)
    {
        _files.Add(path);
        return this;
    }

    /// <summary>Always called once: also when the sheet is closed without a choice or cannot be shown.</summary>
    public ShareSheet SetCallback(Action<ShareResult> callback)
    {
        _callback = callback;
        return this;
    }

    public async void Open()
    {
        var (result, callback) = (ShareResult.NotShared, _callback);
        try
        {
            if (ShareTarget.Current.Show is { } show) result = await show(new ShareContent(_text, _link, [.. _files]));
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }

        callback?.Invoke(result);
    }
}

/// <summary>Where share sheets open. Without one nothing is ever shared.</summary>
public sealed class ShareTarget
{
    public static ShareTarget Current => World.Current.Get<ShareTarget>();

    public Func<ShareContent, Task<ShareResult>>? Show { get; set; }
}
