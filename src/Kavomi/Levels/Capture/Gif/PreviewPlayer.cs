/*
 * Loads a level's GIF from disk into a GifPlayer and starts it once it is ready. Both Play methods
 * go through Load, which subscribes DisplayGif to OnReady; that handler enables the target and
 * then plays. Stop unsubscribes it, so a load that finishes later shows nothing.
 */
namespace Modules.CameraCapturing;

/// <summary>Shows the GIF of a level, and keeps the picture hidden until its first frame is there.</summary>
public sealed class PreviewPlayer(string fileName, GifPlayer gifPlayer)
{
    private GifPlayer _gifPlayer = gifPlayer;
    private string _fileName = fileName;
    private string _folder = Path.Combine(World.Current.Settings.DataFolder, LevelPreviewCapture.DIRECTORY);

    public void SetPath(string baseFolder) => _folder = baseFolder;

    public void SetFileName(string name) => _fileName = name;

    public void Play()
    {
        _gifPlayer.Loop = true;
        Load();
    }

    public void Play(LevelPreview preview, GifPlayer player)
    {
        _gifPlayer.OnReady -= DisplayGif;
        (_gifPlayer, _fileName) = (player, preview.FileName);
        Load();
    }

    public void Stop()
    {
        _gifPlayer.Pause();
        _gifPlayer.OnReady -= DisplayGif;
    }

    private void Load()
    {
        // Removing the handler first keeps repeated calls of Play from subscribing it twice.
        _gifPlayer.OnReady -= DisplayGif;
        _gifPlayer.OnReady += DisplayGif;
        _gifPlayer.PlaysOnReady = false;
        _gifPlayer.Load(File.ReadAllBytes(Path.Combine(_folder, _fileName)));
    }

    private void DisplayGif()
    {
        _gifPlayer.Target?.Enabled = true;
        _gifPlayer.Play();
    }
}
