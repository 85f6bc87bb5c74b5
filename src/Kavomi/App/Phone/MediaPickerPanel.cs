/*
 * Lets the user choose a file from a scrolling grid or through the system's dialog. AskAsync
 * empties the list, opens the panel and starts FindFiles, which searches in the background and
 * swaps in the result if the question is still open. The panel feeds the scroller as its cell
 * source, row by row; each row hands its files to its cells. A cell loads its own thumbnail and,
 * when clicked, passes its path back to Answer.
 */
using Engine.Device;
using Engine.Windowing;
using Extensions;
using UIManaging.Localization;

namespace Kavomi.Phone;

/// <summary>Shows the user's pictures and films, the newest first, and lets one be chosen.</summary>
public sealed class MediaPickerPanel : PhonePanel<string?>, ICellSource
{
    private const int MOST_FILES = 600;

    [Expected] private Label _title = null!;
    [Expected] private RecyclingScroller _list = null!;
    [Expected] private MediaPickerRow _row = null!;
    [Expected] private SceneObject _emptyState = null!;

    /// <summary>Names the folders whose files are shown.</summary>
    [Expected] private Label _source = null!;

    /// <summary>
    /// Begin gives each search a token; one that is no longer the latest finds it cancelled and
    /// drops its result.
    /// </summary>
    private readonly LatestAttempt _search = new();
    private string[] _files = [];
    private MediaKinds _kinds;
    /// <summary>
    /// Starts out completed, so that FindFiles does nothing before the first question.
    /// </summary>
    private Task<string?> _question = Task.FromResult<string?>(null);
    private bool _isBrowsing;

    protected override string? NoChoice => null;

    public Task<string?> AskAsync(MediaKinds kinds, string title)
    {
        _kinds = kinds;
        _title.Text = title.Length > 0 ? title : Terms.Current.Get("MEDIA_PICKER_TITLE");
        (_files, _list.Source) = ([], this);
        _list.ReloadData();
        _emptyState.SetActive(false);
        var folders = World.Current.Settings.MediaFolders.Where(folder => folder.Length > 0);
        _source.Text = string.Format(Terms.Current.Get("PHONE_MEDIA_SOURCE_FORMAT"), string.Join(", ", folders));
        // Must be set before FindFiles runs, since that returns at once when the question is
        // completed.
        _question = OpenAsync();
        FindFiles();
        return _question;
    }

    /// <summary>Looks for a file anywhere, with the system's own dialog. There is one at a time.</summary>
    public async void Browse()
    {
        if (_isBrowsing || GameWindow.Current is not { } window) return;

        _isBrowsing = true;
        try
        {
            // While the dialog is open the panel may be asked for other kinds; a path chosen for
            // the old ones is then dropped.
            var kinds = _kinds;
            if (await window.ChooseFileAsync(MediaFile.EndingsOf(kinds)) is { } path && kinds == _kinds) Answer(path);
        }
        catch (PlatformNotSupportedException exception)
        {
            Log.Warning($"No file can be chosen elsewhere: {exception.Message}");
            _source.Text = string.Format(Terms.Current.Get("PHONE_MEDIA_BROWSE_FAILED_FORMAT"), MediaGallery.Current.Folder);
        }
        finally
        {
            _isBrowsing = false;
        }
    }

    /// <summary>
    /// Rounds up, so that a last row that is not full counts too: 7 files in rows of 3 give (7 + 2)
    /// / 3 = 3 rows, no files give 0.
    /// </summary>
    public int GetNumberOfCells(RecyclingScroller scroller) => (_files.Length + _row.Cells.Length - 1) / _row.Cells.Length;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _row.Rect.Height;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var row = scroller.GetCellView(_row);
        for (var i = 0; i < row.Cells.Length; i++)
        {
            // In rows of 3, row 2 shows files 6, 7 and 8; with only 7 files, the last two cells
            // get null and hide.
            var file = dataIndex * row.Cells.Length + i;
            row.Cells[i].Show(file < _files.Length ? _files[file] : null, Answer);
        }

        return row;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Searches again on activation, so that files added in the meantime appear while a
        // question is open.
        World.Current.Activated += FindFiles;
    }

    protected override void OnDestroyed()
    {
        World.Current.Activated -= FindFiles;
        base.OnDestroyed();
    }

    /// <summary>Some have so many pictures that looking through them takes seconds.</summary>
    private async void FindFiles()
    {
        if (_question.IsCompleted) return;

        var (kinds, search) = (_kinds, _search.Begin());
        // ToArray belongs inside the task: it makes the search run to its end there and not on the
        // thread that draws the panel.
        var files = await Task.Run(() => MediaGallery.Current.FindAll(kinds).Take(MOST_FILES).ToArray());
        // After the wait the result may be outdated, the question answered or the panel gone.
        if (search.IsCancellationRequested || _question.IsCompleted || IsDestroyed) return;

        _emptyState.SetActive(files.Length == 0);
        // The same files as before need no reload, which would disturb the rows on show.
        if (files.SequenceEqual(_files)) return;

        _files = files;
        _list.ReloadFrom(0);
    }
}

/// <summary>Pictures side by side.</summary>
public sealed class MediaPickerRow : CellView
{
    [Expected] public MediaPickerCell[] Cells { get; set; } = [];
}

/// <summary>One picture, film or sound to choose.</summary>
public sealed class MediaPickerCell : Component
{
    private const int THUMBNAIL_SIZE = 360;

    /// <summary>
    /// Shared by all cells: at most three thumbnails are made at a time, however fast the user
    /// scrolls.
    /// </summary>
    private static readonly SemaphoreSlim AT_ONCE = new(3);

    [Expected] private Button _button = null!;
    [Expected] private RawImage _picture = null!;
    [Expected] private SceneObject _filmMark = null!;
    [Expected] private SceneObject _brokenMark = null!;
    [Expected] private Label _name = null!;

    /// <summary>
    /// Also tells a waiting LoadPicture whether the cell still shows the file it was started for.
    /// </summary>
    private string? _path;
    private Action<string?>? _onChosen;

    /// <summary>
    /// Cells are used again for other files while scrolling, so everything left from the last one
    /// is reset first.
    /// </summary>
    public void Show(string? path, Action<string?> onChosen)
    {
        (_path, _onChosen) = (path, onChosen);
        SceneObject.SetActive(path is not null);
        _brokenMark.SetActive(false);
        DropPicture();
        if (path is null) return;

        var kind = MediaFile.KindOf(path);
        _filmMark.SetActive(kind == MediaKinds.Video);
        _name.Text = kind == MediaKinds.Audio ? Path.GetFileNameWithoutExtension(path) : "";
        if (kind != MediaKinds.Audio) LoadPicture(path);
    }

    /// <summary>
    /// Added once; it reads the fields at the click, so it follows whatever Show has set last.
    /// </summary>
    protected override void OnCreated() => _button.OnClick += () => _onChosen?.Invoke(_path);

    protected override void OnDestroyed() => DropPicture();

    private async void LoadPicture(string path)
    {
        await AT_ONCE.WaitAsync();
        try
        {
            // By the time its turn comes, the cell may have scrolled on to another file, and the
            // work is spared.
            if (_path != path || IsDestroyed) return;

            var picture = await MediaFile.GetThumbnailAsync(path, THUMBNAIL_SIZE);
            // Checked once more, as loading takes time too. A picture that comes too late is shown
            // nowhere and has to be destroyed here.
            if (_path != path || IsDestroyed)
            {
                picture?.Destroy();
                return;
            }

            _picture.Texture = picture;
            _brokenMark.SetActive(picture == null);
        }
        finally
        {
            AT_ONCE.Release();
        }
    }

    private void DropPicture()
    {
        if (_picture == null) return;

        // The cell owns its picture, so it destroys the texture before letting go of it.
        _picture.Texture?.Destroy();
        _picture.Texture = null;
    }
}
