/*
 * Collects the elements requested during a frame and draws them on one canvas that outlives scene
 * loads. Each call adds its element to a list and answers at once from this frame's touches or
 * typing. The first call in a new frame empties the list, so what isn't asked for again
 * disappears. The nested Surface, made at the first request, draws the list and gathers keys and
 * text through the event system until the focused field takes them.
 */
using System.Numerics;
using Engine.Input;
using Engine.Windowing;
using SDL;
using SkiaSharp;

namespace Engine.UI;

/// <summary>
/// Labels, buttons and text fields for developers' tools, which ask for them anew in every frame. Places are measured from the
/// upper left corner of the screen, y down.
/// </summary>
public sealed class DeveloperGui
{
    private const int SORTING_ORDER = 10_000;

    private readonly List<Element> _elements = [];
    private Surface? _surface;
    private long _frame;
    /// <summary>
    /// The focused field is known by its upper left corner alone, so a field that moves loses the
    /// focus. The start value stands for none.
    /// </summary>
    private Vector2 _focused = new(-1);

    private enum Kind
    {
        Label,
        Button,
        TextField,
    }

    public static DeveloperGui Current => World.Current.Get<DeveloperGui>();

    /// <summary>Height of all texts.</summary>
    public float FontSize { get; set; } = 32f;

    public void Label(Rect area, string text) => Add(new Element(Kind.Label, area, text));

    /// <summary>True in the frame in which it is tapped.</summary>
    public bool Button(Rect area, string text)
    {
        Add(new Element(Kind.Button, area, text));
        return IsTapped(area);
    }

    /// <summary>The text as it stands after what was typed into the field.</summary>
    public string TextField(Rect area, string text)
    {
        Add(new Element(Kind.TextField, area, text));
        if (IsTapped(area))
        {
            _focused = area.Min;
            EventSystem.Current.Select(_surface!.SceneObject);
        }

        // Needs both the remembered corner and the selected surface: selecting something else in
        // the scene also ends the typing.
        if (_focused != area.Min || EventSystem.Current.Selected != _surface!.SceneObject) return text;

        text += _surface.Typed;
        // Deletions are taken off after the typed text is added, and no more than there are
        // characters: "ab" with "c" typed and two deletions gives "a".
        text = text[..^Math.Min(_surface.Deleted, text.Length)];
        // What was typed is used up here, or the next frame would add it again.
        _surface.ForgetTyping();
        return text;
    }

    private static bool IsTapped(Rect area)
    {
        foreach (var touch in InputQueue.Current.Touches)
        {
            // Both the press and the release must lie inside, so a finger that slides onto or off
            // a button doesn't trigger it.
            if (touch.Phase == TouchPhase.Ended && area.Contains(FromTop(touch.Position)) && area.Contains(FromTop(touch.PressPosition)))
                return true;
        }

        return false;
    }

    /// <summary>
    /// Touches count y from the bottom, areas from the top: a touch at HEIGHT - 100 becomes 100.
    /// </summary>
    private static Vector2 FromTop(Vector2 point) => point with { Y = Screen.HEIGHT - point.Y };

    private void Add(Element element)
    {
        if (_surface == null) _surface = Surface.Create(this);
        // Only the first request in a frame gets in here; later ones add to the same list.
        if (_frame != Time.FrameCount)
        {
            _frame = Time.FrameCount;
            _elements.Clear();
            _surface.Redraw();
        }

        _elements.Add(element);
    }

    private readonly record struct Element(Kind Kind, Rect Area, string Text);

    /// <summary>Draws what was asked for in this frame, and nothing when nobody asks any more.</summary>
    private sealed class Surface : Graphic, ISelectHandler, IKeyHandler
    {
        private DeveloperGui _gui = null!;

        public string Typed { get; private set; } = "";

        public int Deleted { get; private set; }

        public static Surface Create(DeveloperGui gui)
        {
            var canvas = SceneObject.CreateRect(nameof(DeveloperGui)).AddComponent<Canvas>();
            canvas.SortingOrder = SORTING_ORDER;
            canvas.SceneObject.SurviveSceneLoads();
            var surface = canvas.SceneObject.AddComponent<Surface>();
            surface._gui = gui;
            return surface;
        }

        public void ForgetTyping() => (Typed, Deleted) = ("", 0);

        /// <summary>
        /// Labels are left out, so a touch on them reaches what lies below.
        /// </summary>
        public override bool IsHit(Vector2 point) =>
            _gui._elements.Exists(element => element.Kind != Kind.Label && element.Area.Contains(point));

        public void OnSelect() => GameWindow.Current?.StartTextInput(SKRectI.Empty);

        public void OnDeselect() => GameWindow.Current?.StopTextInput();

        public bool OnKey(KeyDown key)
        {
            if (key.Key != SDL_Keycode.SDLK_BACKSPACE) return false;

            // Only counted here, because the text belongs to the caller and is known only during
            // TextField.
            Deleted++;
            return true;
        }

        public void OnText(string text) => Typed += text;

        public void OnComposition(TextComposed composition) { }

        protected internal override void OnUpdate()
        {
            // Waits a whole frame, as the requests of the current one may still come. Elements
            // asked for in frame 10 survive the update in 11 and go in 12.
            if (_gui._elements.Count == 0 || _gui._frame >= Time.FrameCount - 1) return;

            _gui._elements.Clear();
            Redraw();
        }

        protected override void Draw(SKCanvas canvas, Vector2 size)
        {
            if (Look.Current.Fonts.Find("", 600) is not { } face) return;

            using var font = new SKFont(face.Typeface, _gui.FontSize);
            using var paint = new SKPaint { IsAntialias = true };
            foreach (var (kind, area, text) in _gui._elements)
            {
                // A label gets a fully transparent box, the others a dark one.
                paint.Color = new SKColor(0, 0, 0, kind == Kind.Label ? (byte)0 : (byte)190);
                canvas.DrawRect(SKRect.Create(area.X, area.Y, area.Width, area.Height), paint);
                paint.Color = SKColors.White;
                // Text is placed by its baseline, so the first line starts one font size below the
                // top edge. At size 32 the next ones follow 38.4 apart.
                var line = area.Y + _gui.FontSize;
                foreach (var part in text.Split('\n'))
                {
                    canvas.DrawText(part, area.X + 8, line, SKTextAlign.Left, font, paint);
                    line += _gui.FontSize * 1.2f;
                }
            }
        }
    }
}
