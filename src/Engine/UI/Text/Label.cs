using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>Shows a text, with markup unless that is switched off: switch it off for what other people wrote.</summary>
[Element("text")]
public class Label : Graphic, ILayoutContent
{
    private string _text = "";
    private bool _isRich = true;
    private string _font = "";
    private int _weight = 400;
    private float _fontSize = 40f;
    private float _lineHeight = 1.3f;
    private TextAlignment _alignment = TextAlignment.Left;
    private TextOverflow _overflow;
    private bool _wraps = true;
    private int _maxLines;
    private int _page;
    private Shadow _shadow;
    private float _outline;
    private SpriteSheet? _sprites;

    private IReadOnlyList<TextPart>? _parts;
    private ShapedText? _shaped;
    private TextLayout? _layout;
    private TextPlacement _frame;
    private float _measuredWidth;

    [Optional]
    public string Text
    {
        get => _text;
        set
        {
            if (_text == value && _parts is null) return;

            (_text, _parts) = (value ?? "", null);
            OnTextChanged();
        }
    }

    /// <summary>False shows tags as they were typed.</summary>
    [Optional]
    public bool IsRich { get => _isRich; set => ChangeText(ref _isRich, value); }

    [Optional]
    public string Font { get => _font; set => ChangeText(ref _font, value); }

    /// <summary>400 is regular, 700 is bold.</summary>
    [Optional]
    public int Weight { get => _weight; set => ChangeText(ref _weight, value); }

    [Optional]
    public float FontSize { get => _fontSize; set => ChangeText(ref _fontSize, Math.Clamp(value, 1f, 2000f)); }

    /// <summary>From one line to the next, in fractions of the font size.</summary>
    [Optional]
    public float LineHeight { get => _lineHeight; set => ChangeText(ref _lineHeight, value); }

    /// <summary>The small pictures that this text can name; those of the look when left out.</summary>
    [Optional]
    public SpriteSheet? Sprites { get => _sprites; set => ChangeText(ref _sprites, value); }

    [Optional]
    public TextAlignment Alignment { get => _alignment; set => ChangePlace(ref _alignment, value); }

    [Optional]
    public TextOverflow Overflow { get => _overflow; set => ChangePlace(ref _overflow, value); }

    /// <summary>False keeps a paragraph on one line, however long.</summary>
    [Optional]
    public bool Wraps { get => _wraps; set => ChangePlace(ref _wraps, value); }

    /// <summary>0 shows all lines.</summary>
    [Optional]
    public int MaxLines { get => _maxLines; set => ChangePlace(ref _maxLines, value); }

    /// <summary>The page that shows, from 0 on, when the text overflows by pages.</summary>
    [Optional]
    public int Page { get => _page; set => ChangePlace(ref _page, Math.Max(value, 0)); }

    /// <summary>An empty text takes no room in a row or column, unless its layout element asks for some.</summary>
    bool ILayoutContent.IsEmpty => _text.Length == 0;

    /// <summary>Keeps text readable on pictures.</summary>
    [Optional]
    public Shadow Shadow { get => _shadow; set => Change(ref _shadow, value); }

    /// <summary>
    /// Keeps text readable on any picture: how thick a line runs around the letters, in fractions of the font size. It is dark around
    /// light letters and light around dark ones.
    /// </summary>
    [Optional]
    public float Outline { get => _outline; set => Change(ref _outline, value); }

    public int PageCount => Layout?.PageCount ?? 1;

    /// <summary>True when not all of the text is shown.</summary>
    public bool IsCut => Layout?.IsCut ?? false;

    /// <summary>The text without its tags.</summary>
    public string ShownText => Shaped?.Text ?? _text;

    /// <summary>The shown letters in the order of the text; an emoji is one letter.</summary>
    public IReadOnlyList<LetterInfo> Letters => Layout is { } layout ? TextInfo.LettersOf(layout, TextOrigin) : [];

    /// <summary>The shown lines, from top to bottom.</summary>
    public IReadOnlyList<LineInfo> Lines => Layout is { } layout ? TextInfo.LinesOf(layout) : [];

    public IReadOnlyList<LinkInfo> Links => Layout is { } layout ? TextInfo.LinksOf(layout) : [];

    internal override float Overhang => _fontSize * 0.3f + _shadow.Reach + (_overflow == TextOverflow.Show ? Beyond : 0f);

    /// <summary>The text in its rectangle; null when there is no font at all.</summary>
    internal TextLayout? Layout
    {
        get
        {
            var frame = new TextPlacement(Rect.Size, _alignment, _overflow, _wraps, _maxLines, _lineHeight, _page);
            if (_layout is not null && frame == _frame) return _layout;
            if (Shaped is not { } shaped) return null;

            _frame = frame;
            return _layout = new TextLayout(shaped, frame);
        }
    }

    /// <summary>Upper left corner of the text's rectangle, in the space of this object.</summary>
    internal Vector2 TextOrigin => new(Rect.Rect.XMin, Rect.Rect.YMax);

    private ShapedText? Shaped => _shaped ??= Shape(_text, _parts);

    private TextStyle Style => new() { Font = _font, Weight = _weight, Size = _fontSize };

    /// <summary>How far lines reach out of the rectangle.</summary>
    private float Beyond => Layout is { } layout ? Math.Max(Math.Max(layout.Size.X - Rect.Width, layout.Size.Y - Rect.Height), 0f) : 0f;

    /// <summary>The room that the text takes when no line is wider than this.</summary>
    public Vector2 GetPreferredSize(float width = float.PositiveInfinity) => Measure(Shaped, width);

    /// <summary>The room that another text would take in this label.</summary>
    public Vector2 GetPreferredSize(string text, float width = float.PositiveInfinity) => Measure(Shape(text, null), width);

    /// <summary>The link under a point of the screen.</summary>
    public LinkInfo? FindLink(Vector2 screenPoint)
    {
        if (Layout is not { } layout) return null;

        var local = Transform.InverseTransformPoint(new Vector3(screenPoint, 0));
        return TextInfo.FindLink(layout, new Vector2(local.X, local.Y) - TextOrigin);
    }

    public LayoutWish GetWish(Axis axis)
    {
        if (axis == Axis.Horizontal)
        {
            var width = MathF.Ceiling(GetPreferredSize().X);
            return new LayoutWish(_wraps || _overflow != TextOverflow.Show ? 0 : width, width, -1);
        }

        _measuredWidth = Rect.Width;
        return new LayoutWish(0, MathF.Ceiling(GetPreferredSize(_wraps ? Math.Max(Rect.Width, 1f) : float.PositiveInfinity).Y), -1);
    }

    /// <summary>Shows parts that an input field has put together.</summary>
    internal void Show(string text, IReadOnlyList<TextPart> parts)
    {
        (_text, _parts) = (text, parts);
        OnTextChanged();
    }

    protected override void OnReset() => Look.Current.ApplyDefaults(SceneObject, "text");

    protected override void OnEnabled()
    {
        base.OnEnabled();
        LayoutQueue.MarkWishChanged(Rect);
    }

    protected override void OnRectSizeChanged()
    {
        if (_wraps && Rect.Width != _measuredWidth) LayoutQueue.MarkResized(Rect);
    }

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        if (_text.Length == 0 || Layout is not { } layout) return;

        var painter = new TextPainter(layout);
        if (_shadow.Color.A > 0) painter.DrawShadow(canvas, _shadow, Color.A * Tint.A);
        if (_outline > 0) painter.DrawOutline(canvas, _outline * _fontSize, Color, Color.A * Tint.A);
        painter.Draw(canvas, Color, Tint);
    }

    private Vector2 Measure(ShapedText? shaped, float width) =>
        shaped is null ? Vector2.Zero : TextLayout.Measure(shaped, width, _lineHeight, _maxLines);

    private ShapedText? Shape(string text, IReadOnlyList<TextPart>? parts)
    {
        var look = Look.Current;
        if (look.Fonts.Find(_font, _weight) is not { } face) return null;

        parts ??= [new TextPart(text, 0, _isRich ? TextPartKind.Rich : TextPartKind.Plain)];
        return new ShapedText(Markup.Parse(parts, Style, look, _sprites), look.Fonts, face);
    }

    private void ChangeText<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;

        field = value;
        OnTextChanged();
    }

    private void ChangePlace<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;

        field = value;
        OnPlaceChanged();
    }

    private void OnTextChanged()
    {
        (_shaped, _layout) = (null, null);
        OnPlaceChanged();
    }

    private void OnPlaceChanged()
    {
        Redraw();
        if (IsActiveAndEnabled) LayoutQueue.MarkWishChanged(Rect);
    }
}
