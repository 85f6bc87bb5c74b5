using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>A small screen at the foot of the music page. Its opener is hidden while it shows.</summary>
public abstract class BaseSongOptionScreen : Component
{
    [Optional] private SongOptionScreenOpener? _opener;

    public void Show() => SetShown(true);

    public void Hide() => SetShown(false);

    private void SetShown(bool isShown)
    {
        SceneObject.SetActive(isShown);
        _opener?.SceneObject.SetActive(!isShown);
    }
}

public sealed class SongOptionScreenOpener : BaseButton
{
    [Expected] private BaseSongOptionScreen _targetScreen = null!;
    [Expected] private SongOptionScreenSwitcher _switcher = null!;

    protected override void OnClickHandler() => _switcher.Show(_targetScreen);
}

/// <summary>Shows at most one option screen.</summary>
public sealed class SongOptionScreenSwitcher : Component
{
    private BaseSongOptionScreen? _active;

    public void Show(BaseSongOptionScreen screen)
    {
        if (screen == _active) return;

        Hide();
        _active = screen;
        screen.Show();
    }

    public void Hide()
    {
        _active?.Hide();
        _active = null;
    }
}
