using Engine.Tweens;

namespace UIManaging.Common;

/// <summary>Dots below a list that is swiped from item to item. The long one tells which item is in view.</summary>
public sealed class ListPositionIndicator : Component, IPointerClickHandler
{
    private const float SECONDS = 0.2f;

    [Expected] private Image _dot = null!;
    [Expected] private Color _activeColor;
    [Optional] private float _activeWidth = 48;

    private readonly List<Image> _dots = [];
    private int _current = -1;

    /// <summary>Raised with the item whose dot was tapped. Without a listener the dots take no touches.</summary>
    public event Action<int>? DotTapped;

    /// <summary>Followed by itself when it is given.</summary>
    [Optional] public RecyclingScroller? Scroller { get; set; }

    public void Refresh(int numberOfElements, int currentIndex)
    {
        while (_dots.Count < numberOfElements) _dots.Add(_dot.SceneObject.Copy(Transform).GetComponent<Image>()!);
        for (var i = 0; i < _dots.Count; i++)
        {
            _dots[i].SceneObject.SetActive(i < numberOfElements && numberOfElements > 1);
            _dots[i].IsTouchTarget = DotTapped is not null;
        }

        var current = currentIndex < _dots.Count ? currentIndex : -1;
        if (_current == current) return;

        if (_current >= 0) Turn(_dots[_current], _dot.Color, _dot.Rect.Width);
        if (current >= 0) Turn(_dots[current], _activeColor, _activeWidth);
        _current = current;
    }

    public void OnPointerClick(PointerData pointer) =>
        DotTapped?.Invoke(_dots.FindIndex(dot => dot.SceneObject == pointer.PressedObject));

    protected override void OnUpdate()
    {
        if (Scroller is { NumberOfCells: > 0 } list)
            Refresh(list.NumberOfCells, list.GetCellIndexAt(list.ScrollPosition + list.VisibleLength / 2));
    }

    private static void Turn(Image dot, Color color, float width)
    {
        MotionRunner.KillAllOf(dot);
        dot.ColorTo(color, SECONDS).Play();
        Tween.To(() => dot.Rect.Width, value => dot.Rect.Width = value, width, SECONDS).For(dot).Play();
    }
}
