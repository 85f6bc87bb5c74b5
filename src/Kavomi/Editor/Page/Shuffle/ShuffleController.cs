using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Covers the scene while it is shuffled, and names the place that came of it.</summary>
public sealed class ShuffleController : Component
{
    [Expected] private ShuffleOverlay _shuffleOverlay = null!;
    [Expected] private ShuffleText _shuffleText = null!;

    [Inject] private ILevelEditor _levelEditor = null!;

    protected override void OnEnabled()
    {
        _levelEditor.ShufflingBegun += _shuffleOverlay.Show;
        _levelEditor.ShufflingFailed += _shuffleOverlay.Hide;
        _levelEditor.ShufflingDone += OnShufflingDone;
    }

    protected override void OnDisabled()
    {
        _levelEditor.ShufflingDone -= OnShufflingDone;
        _levelEditor.ShufflingFailed -= _shuffleOverlay.Hide;
        _levelEditor.ShufflingBegun -= _shuffleOverlay.Show;
    }

    private void OnShufflingDone()
    {
        var ev = _levelEditor.GetRequiredTargetEvent();
        _shuffleText.Show(ev.GetTargetSpawnPosition()?.Name ?? "", ev.GetSetLocation().Name);
        _shuffleOverlay.Hide();
    }
}
