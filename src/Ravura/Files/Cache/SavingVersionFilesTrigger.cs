using Engine;

namespace Ravura.Files;

/// <summary>Has the index of the cache written whenever the app is minimised or closes.</summary>
internal sealed class SavingVersionFilesTrigger(AssetsCache assetsCache)
{
    private World? _world;

    public void Run()
    {
        if (_world is not null) return;

        _world = World.CurrentOrNull;
        if (_world is not null) _world.FocusChanged += OnAppFocusChanged;
    }

    public void Stop()
    {
        if (_world is not null) _world.FocusChanged -= OnAppFocusChanged;
        _world = null;
    }

    private void OnAppFocusChanged(bool isFocused)
    {
        if (!isFocused) assetsCache.SaveCacheDataToFile();
    }
}
