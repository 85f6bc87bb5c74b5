using Engine.Tweens;

namespace UIManaging.Pages.LevelEditor.AssetButtons;

/// <summary>
/// The place of a button in a column, which closes and opens. It takes no room while the editor has switched its button off.
/// </summary>
public sealed class FoldingSlot : Component
{
    [Expected] private LayoutElement _layout = null!;
    [Expected] private CanvasGroup _group = null!;
    [Expected] private RectTransform _content = null!;

    public float Openness { get; set; } = 1;

    public Motion OpenTo(bool isOpen, double seconds) => Tween.To(() => Openness, value => Openness = value, isOpen ? 1 : 0, seconds);

    protected override void OnLateUpdate()
    {
        var height = _content.SceneObject.IsActive ? _content.Height * Openness : 0;
        if (_layout.PreferredHeight == height) return;

        _layout.PreferredHeight = height;
        _group.Alpha = Openness * Openness;
        _group.Interactable = _group.BlocksTouches = Openness == 1;
    }
}
