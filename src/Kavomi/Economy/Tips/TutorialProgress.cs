/*
 * Keeps a done flag and a dismissal count for each tip id in memory, and reads or writes the whole
 * list as one file. Load replaces the list, so it belongs before any marking; marks reach the disk
 * only with Save.
 */
using Engine.Files;

namespace TipsManagment;

public sealed record TutorialProgressItem(long Id)
{
    public bool Done { get; set; }

    public int IgnoreCount { get; set; }
}

/// <summary>Which tips have been completed or dismissed on this device. Losing it only brings some tips back.</summary>
public sealed class TutorialProgress
{
    private const int MAX_FILE_BYTES = 1 << 20;

    private readonly string _path = Path.Combine(World.Current.Settings.DataFolder, "TutorialProgress.prg");

    private List<TutorialProgressItem> _progressItems = [];

    public TutorialProgressItem GetItem(long id)
    {
        // Merely asking for an unknown id adds an item, not done and with a count of 0, which the
        // next Save writes too.
        if (_progressItems.Find(item => item.Id == id) is { } known) return known;

        _progressItems.Add(new TutorialProgressItem(id));
        return _progressItems[^1];
    }

    public void MarkTipAsDone(long id) => GetItem(id).Done = true;

    public void MarkTipAsIgnored(long id) => GetItem(id).IgnoreCount++;

    public void Load()
    {
        if (!File.Exists(_path)) return;

        try
        {
            using var file = File.OpenRead(_path);
            if (file.Length > MAX_FILE_BYTES) throw new InvalidDataException("The file is too large.");
            // Assigned only once the whole file has been read, so a failure leaves the list as it
            // was.
            _progressItems = TutorialProgressFormat.Read(file);
        }
        catch (Exception exception)
        {
            // The decoder has many ways to refuse a damaged file.
            Log.Warning($"The tutorial progress could not be read, and starts empty: {exception.Message}");
        }
    }

    public void Save()
    {
        // Failed file access costs only the saving: the marks stay in memory, and a later Save
        // writes them again. Other exceptions pass through.
        try
        {
            SafeFile.WriteAllBytes(_path, TutorialProgressFormat.Write(_progressItems));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The tutorial progress could not be saved: {exception.Message}");
        }
    }
}
