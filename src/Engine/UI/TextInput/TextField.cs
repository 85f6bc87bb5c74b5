using System.Numerics;
using System.Text;
using Engine.Device;
using Engine.Input;
using Engine.Windowing;
using SDL;

namespace Engine.UI;

public enum EditBeginReason
{
    UserSelect,
    ProgrammaticSelect,
}

public enum EditEndReason
{
    /// <summary>Escape, which closes a phone's keyboard.</summary>
    KeyboardCancel,

    /// <summary>Enter.</summary>
    KeyboardDone,

    /// <summary>A tap elsewhere.</summary>
    UserDeselect,
    ProgrammaticDeselect,
}

public readonly record struct EditEnd(string Text, EditEndReason Reason);

/// <summary>
/// What all fields for typing share: caret, selection, keys, mouse, clipboard and input methods. The text shows on a label,
/// whose parent is the window through which one sees it.
/// </summary>
public abstract class TextField : Selectable, ISelectHandler, IKeyHandler, IPotentialDragHandler, IDragHandler, ILayoutContent
{
    /// <summary>In code units: an emoji of a whole family.</summary>
    private const int LONGEST_LETTER = 16;

    /// <summary>In code units. A field without a limit would be busy for minutes with a whole file that was pasted by mistake.</summary>
    private const int LONGEST_PASTE = 20_000;

    private const double CARET_SECONDS = 0.53;

    private readonly TextHistory _history = new();
    private TextCaret? _caretGraphic;
    private string _text = "";
    private string _composition = "";
    private int _caret;
    private int _anchor;
    private float? _column;
    private int _characterLimit;
    private bool _isMultiLine;
    private bool _isMoved;
    private TextScrollArea? _scrollArea;
    private double _blinkStart;
    private EditBeginReason _beginReason;
    private EditEndReason _endReason = EditEndReason.UserDeselect;

    [Expected]
    public Label TextLabel { get; set; } = null!;

    /// <summary>Shows while there is no text.</summary>
    [Optional]
    public Label? Placeholder { get; set; }

    [Optional]
    public string Text
    {
        get => _text;
        set => SetText(value, isSilent: false);
    }

    /// <summary>Most letters that fit in; 0 has no limit. An emoji counts as one.</summary>
    [Optional]
    public int CharacterLimit
    {
        get => _characterLimit;
        set => _characterLimit = Math.Max(value, 0);
    }

    public int LetterCount => TextSteps.Count(_text);

    /// <summary>Lines wrap, and Shift with Enter begins a new one.</summary>
    [Optional]
    public bool IsMultiLine
    {
        get => _isMultiLine;
        set
        {
            _isMultiLine = value;
            ShowText();
        }
    }

    /// <summary>A field of several lines grows with its text up to this height; 0 has no limit.</summary>
    [Optional]
    public float ResizeMaxHeight { get; set; }

    [Optional]
    public Color CaretColor { get; set; } = Color.WHITE;

    [Optional]
    public Color SelectionColor { get; set; } = new(0.5f, 0.5f, 1f, 0.4f);

    /// <summary>Taps elsewhere do not end the editing.</summary>
    [Optional]
    public bool BlocksDeselection { get; set; }

    /// <summary>Input methods stay out, also while the user lets a password be seen.</summary>
    public bool IsSecret { get => field || !CanCopy; set; }

    /// <summary>Taps inside these, while they are shown, do not end the editing.</summary>
    public HashSet<RectTransform> FocusKeepingAreas { get; } = [];

    [Optional]
    public UIEvent<string> OnValueChanged { get; set; } = new();

    /// <summary>Asked first for each key, such as by a list of suggestions; true takes the key.</summary>
    public Func<KeyDown, bool>? KeyFilter { get; set; }

    public UIEvent<EditBeginReason> OnBeginEdit { get; set; } = new();

    public UIEvent<EditEnd> OnEndEdit { get; set; } = new();

    public TextScrollArea ScrollArea => _scrollArea ??= new TextScrollArea(TextLabel);

    public bool IsKeyboardVisible => IsFocused && ScreenKeyboard.Current.IsVisible;

    public string PlaceholderText
    {
        get => Placeholder?.Text ?? "";
        set { if (Placeholder != null) Placeholder.Text = value; }
    }

    public bool IsFocused { get; private set; }

    /// <summary>Where the next letter goes, as a place in the text.</summary>
    public int CaretPosition
    {
        get => _caret;
        set => Move(TextSteps.Align(_text, value), keepsAnchor: false);
    }

    public TextEditFrame Frame => new(_text, Math.Min(_caret, _anchor), Math.Max(_caret, _anchor));

    /// <summary>Hidden text does not leave the field.</summary>
    protected virtual bool CanCopy => true;

    /// <summary>Else Enter ends the editing, and only Shift+Enter begins a new line where there can be several.</summary>
    private protected virtual bool EnterAddsLine => false;

    /// <summary>The field will never hold more letters, so what is pasted beyond them need not be read; 0 for no limit.</summary>
    private protected virtual int MostLetters => _characterLimit;

    private RectTransform Rect => (RectTransform)Transform;

    bool ISelectHandler.KeepsSelection => (BlocksDeselection || IsPointerInKeepingArea) && _endReason == EditEndReason.UserDeselect;

    private bool IsPointerInKeepingArea => InputQueue.Current.Touches.Any(touch => FocusKeepingAreas.Any(area =>
        area != null && area.SceneObject.IsActiveInHierarchy && area.GetWorldRect().Contains(touch.Position)));

    /// <summary>Begins the editing by code.</summary>
    public void Select()
    {
        if (!CanInteract || IsFocused) return;

        _beginReason = EditBeginReason.ProgrammaticSelect;
        EventSystem.Current.Select(SceneObject);
        _beginReason = EditBeginReason.UserSelect;
    }

    /// <summary>Ends the editing by code.</summary>
    public void Deselect() => End(EditEndReason.ProgrammaticDeselect);

    public void SelectRange(int start, int end)
    {
        _anchor = TextSteps.Align(_text, start);
        Move(TextSteps.Align(_text, end), keepsAnchor: true);
    }

    /// <summary>Places the caret anew after something about the text's look has changed.</summary>
    public void RefreshCaret() => _isMoved = true;

    public void SetTextWithoutNotify(string text) => SetText(text, isSilent: true);

    public LayoutWish GetWish(Axis axis)
    {
        if (axis == Axis.Horizontal || TextLabel.Rect.ParentRect is not { } window) return LayoutWish.NONE;

        var shown = _text.Length == 0 && Placeholder != null ? Placeholder : TextLabel;
        var height = _isMultiLine ? shown.GetPreferredSize(Math.Max(window.Width, 1f)).Y : TextLabel.FontSize * TextLabel.LineHeight;
        if (ResizeMaxHeight > 0) height = Math.Min(height, ResizeMaxHeight);
        return new LayoutWish(-1, MathF.Ceiling(height + (window == Rect ? 0 : Rect.Height - window.Height)), -1);
    }

    public virtual void OnSelect()
    {
        if (!CanInteract) return;

        IsFocused = true;
        _endReason = EditEndReason.UserDeselect;
        if (_beginReason == EditBeginReason.ProgrammaticSelect) _caret = _anchor = _text.Length;
        _history.Begin(Frame);
        OnCaretMoved();
        OnBeginEdit.Invoke(_beginReason);
    }

    public virtual void OnDeselect()
    {
        if (!IsFocused) return;

        ConfirmComposition();
        if (((ISelectHandler)this).KeepsSelection) return;

        IsFocused = false;
        _anchor = _caret;
        if (!_isMultiLine) ScrollArea.NormalizedPosition = Vector2.UnitY;
        GameWindow.Current?.StopTextInput();
        ShowText();
        OnEditEnded(_endReason);
        OnEndEdit.Invoke(new EditEnd(_text, _endReason));
    }

    public virtual bool OnKey(KeyDown key)
    {
        if (!IsFocused) return false;
        if (_composition.Length > 0 || KeyFilter?.Invoke(key) == true) return true;

        var extends = (key.Modifiers & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
        var isShortcut = (key.Modifiers & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;
        var byWord = isShortcut || (key.Modifiers & SDL_Keymod.SDL_KMOD_ALT) != 0;
        switch (key.Key)
        {
            case SDL_Keycode.SDLK_ESCAPE:
                End(EditEndReason.KeyboardCancel);
                return true;
            case SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER:
                if (_isMultiLine && (extends || EnterAddsLine)) OnText("\n");
                else End(EditEndReason.KeyboardDone);
                return true;
            case SDL_Keycode.SDLK_BACKSPACE:
                Delete(byWord ? TextSteps.PreviousWord(_text, _caret) : TextSteps.Previous(_text, _caret));
                return true;
            case SDL_Keycode.SDLK_DELETE:
                Delete(byWord ? TextSteps.NextWord(_text, _caret) : TextSteps.Next(_text, _caret));
                return true;
            case SDL_Keycode.SDLK_LEFT or SDL_Keycode.SDLK_RIGHT:
                var isForward = (key.Key == SDL_Keycode.SDLK_RIGHT) != CaretMap.Find(TextLabel).IsRightToLeft(_caret);
                MoveSideways(isForward, byWord, extends);
                return true;
            case SDL_Keycode.SDLK_UP or SDL_Keycode.SDLK_DOWN:
                MoveUpright(key.Key == SDL_Keycode.SDLK_UP ? -1 : 1, extends);
                return true;
            case SDL_Keycode.SDLK_HOME:
                Move(isShortcut ? 0 : CaretMap.Find(TextLabel).LineStart(_caret), extends);
                return true;
            case SDL_Keycode.SDLK_END:
                Move(isShortcut ? _text.Length : TextSteps.Align(_text, CaretMap.Find(TextLabel).LineEnd(_caret)), extends);
                return true;
            default:
                // What a letter's key types comes as text; the key itself must not reach the shortcuts of the page.
                return isShortcut ? UseShortcut(key.Key, extends) : key.Key is >= SDL_Keycode.SDLK_SPACE and < SDL_Keycode.SDLK_DELETE;
        }
    }

    public virtual void OnText(string text)
    {
        if (!IsFocused) return;

        var wasComposing = _composition.Length > 0;
        _composition = "";
        var longest = MostLetters is > 0 and < LONGEST_PASTE / LONGEST_LETTER and var most ? most * LONGEST_LETTER : LONGEST_PASTE;
        if (text.Length > longest) text = text[..longest];

        // What does not go in takes nothing away either.
        var accepted = Accept(_isMultiLine ? text.ReplaceLineEndings("\n") : ToOneLine(text));
        if (accepted.Length > 0) Edit(Frame.Replace(accepted));
        if (wasComposing) ShowText();
    }

    public void OnComposition(TextComposed composition)
    {
        if (!IsFocused || _composition == composition.Text) return;

        if (Frame.HasSelection) Edit(Frame.Replace(""));
        _composition = composition.Text;
        ShowText();
        OnCaretMoved();
    }

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        if (!IsFocused) return;

        ConfirmComposition();
        var index = IndexAt(pointer.Position);
        if (pointer.ClickCount == 1) Move(index, keepsAnchor: InputQueue.Current.IsShiftHeld);
        else if (pointer.ClickCount == 2 && TextSteps.WordAt(_text, index) is var word) SelectRange(word.Start, word.End);
        else SelectRange(0, _text.Length);
    }

    /// <summary>Dragging selects text; where there is none to select, it scrolls the page.</summary>
    public void OnPotentialDrag(PointerData pointer)
    {
        if (!IsFocused || _text.Length == 0) pointer.DragTarget = EventSystem.FindHandler<IDragHandler>(Transform.Parent?.SceneObject);
    }

    public void OnDrag(PointerData pointer) => Move(IndexAt(pointer.Position), keepsAnchor: true);

    /// <summary>Every edit of the user passes here, and stands as it comes back.</summary>
    protected virtual TextEditFrame Filter(TextEditFrame frame, TextEditFrame last) => frame;

    /// <summary>Code has set another text.</summary>
    protected virtual void OnTextSet(TextEditFrame last) { }

    protected virtual void OnEditEnded(EditEndReason reason) { }

    /// <summary>What of a typed or pasted text may go in at the caret.</summary>
    protected virtual string Accept(string typed)
    {
        var (frame, accepted) = (Frame.Replace(""), new StringBuilder());
        var room = _characterLimit > 0 ? _characterLimit - TextSteps.Count(frame.Text) : int.MaxValue;
        for (int i = 0, next; i < typed.Length && room > 0; i = next)
        {
            next = TextSteps.Next(typed, i);
            if (typed[i] < ' ' && (typed[i] != '\n' || !_isMultiLine)) continue;
            if (AcceptLetter(frame, typed[i..next]) is not { Length: > 0 } letter) continue;

            accepted.Append(letter);
            frame = frame.Replace(letter);
            room--;
        }

        return accepted.ToString();
    }

    /// <summary>What goes in for a letter with all its parts, of which an emoji can have many; empty for nothing.</summary>
    /// <param name="frame">The text as it is by then, with the place for the letter.</param>
    /// <param name="letter">What was typed.</param>
    protected abstract string AcceptLetter(TextEditFrame frame, string letter);

    private protected static string Hide(string text) => new('•', text.Length);

    private protected virtual string ToClipboard(string text) => text;

    private protected virtual string FromClipboard(string text) => text;

    /// <summary>The text as it is shown.</summary>
    private protected virtual IEnumerable<TextPart> ShowParts(string text, int start)
    {
        yield return new TextPart(text, start, TextPartKind.Plain);
    }

    protected override void OnCreated()
    {
        var caret = SceneObject.CreateRect("Caret", TextLabel.Transform);
        caret.Rect!.Stretch();
        _caretGraphic = caret.AddComponent<TextCaret>();
        _caretGraphic.IsTouchTarget = false;
        ShowText();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (IsFocused) End(EditEndReason.ProgrammaticDeselect);
    }

    protected override void OnRectSizeChanged()
    {
        if (_isMultiLine) LayoutQueue.MarkResized(Rect);
        _isMoved = true;
    }

    protected internal override void OnLateUpdate()
    {
        if (IsFocused) _history.Note(Frame);
        if (_isMoved)
        {
            _isMoved = false;
            LayoutQueue.RebuildAll();
            ShowCaret();
        }

        if (_caretGraphic != null)
            _caretGraphic.IsShown = IsFocused && (int)((Time.UnscaledNow - _blinkStart) / CARET_SECONDS) % 2 == 0;
    }

    /// <summary>Takes over an edit as the filters leave it, and tells of a new text.</summary>
    protected void Edit(TextEditFrame frame) => Edit(frame, Frame);

    protected void Edit(TextEditFrame frame, TextEditFrame last)
    {
        var former = _text;
        frame = Filter(frame, last);
        _text = frame.Text;
        _anchor = TextSteps.Align(_text, frame.SelectionStartPosition);
        _caret = TextSteps.Align(_text, frame.SelectionEndPosition);
        OnCaretMoved();
        if (former == _text) return;

        ShowText();
        OnValueChanged.Invoke(_text);
    }

    protected void ShowText()
    {
        if (TextLabel == null) return;

        var parts = new List<TextPart>();
        if (_composition.Length == 0) parts.AddRange(ShowParts(_text, 0));
        else
        {
            parts.AddRange(ShowParts(_text[.._caret], 0));
            parts.Add(new TextPart(CanCopy ? _composition : Hide(_composition), _caret, TextPartKind.Composed));
            parts.AddRange(ShowParts(_text[_caret..], _caret + _composition.Length));
        }

        TextLabel.Wraps = _isMultiLine;
        TextLabel.Show(string.Concat(parts.Select(part => part.Text)), parts);
        if (Placeholder != null) Placeholder.Enabled = _text.Length + _composition.Length == 0;
        _isMoved = true;
        if (IsActiveAndEnabled) LayoutQueue.MarkWishChanged(Rect);
    }

    private void SetText(string? text, bool isSilent)
    {
        text ??= "";
        if (!_isMultiLine) text = ToOneLine(text);
        if (_characterLimit > 0 && text.Length > _characterLimit) text = text[..TextSteps.Skip(text, _characterLimit)];
        if (text == _text) return;

        var last = Frame;
        _caret = _anchor = TextSteps.Align(text, _caret == last.Text.Length ? text.Length : _caret);
        _text = text;
        OnTextSet(last);
        ShowText();
        if (!isSilent) OnValueChanged.Invoke(_text);
    }

    /// <summary>A line is often copied with its end, which would stay as a space that nobody sees.</summary>
    private static string ToOneLine(string text) => text.ReplaceLineEndings("\n").Trim('\n').Replace('\n', ' ');

    private void Delete(int other)
    {
        if (Frame.HasSelection) Edit(Frame.Replace(""));
        else if (other != _caret) Edit(Frame.Replace(Math.Min(other, _caret), Math.Max(other, _caret), ""));
    }

    private bool UseShortcut(SDL_Keycode key, bool hasShift)
    {
        switch (key)
        {
            case SDL_Keycode.SDLK_A:
                SelectRange(0, _text.Length);
                return true;
            case SDL_Keycode.SDLK_C or SDL_Keycode.SDLK_X:
                if (!Frame.HasSelection || !CanCopy) return true;

                Clipboard.Current.Text = ToClipboard(Frame.SelectedText);
                if (key == SDL_Keycode.SDLK_X) Edit(Frame.Replace(""));
                return true;
            case SDL_Keycode.SDLK_V:
                OnText(FromClipboard(Clipboard.Current.Text));
                return true;
            case SDL_Keycode.SDLK_Z or SDL_Keycode.SDLK_Y:
                _history.Note(Frame);
                Edit(_history.Go(key == SDL_Keycode.SDLK_Y || hasShift ? 1 : -1));
                return true;
            default:
                return false;
        }
    }

    /// <summary>To the next letter or word; without Shift to the end of what is selected.</summary>
    private void MoveSideways(bool isForward, bool byWord, bool extends)
    {
        if (Frame.HasSelection && !extends) Move(isForward ? Frame.SelectionEndPosition : Frame.SelectionStartPosition, extends);
        else if (isForward) Move(byWord ? TextSteps.NextWord(_text, _caret) : TextSteps.Next(_text, _caret), extends);
        else Move(byWord ? TextSteps.PreviousWord(_text, _caret) : TextSteps.Previous(_text, _caret), extends);
    }

    /// <summary>Across a shorter line the caret keeps the column that it came from.</summary>
    private void MoveUpright(int lines, bool extends)
    {
        var map = CaretMap.Find(TextLabel);
        var column = _column ?? map.PlaceOf(_caret).X;
        Move(map.IndexInLine(_caret, lines, column), extends);
        _column = column;
    }

    private void Move(int index, bool keepsAnchor)
    {
        _caret = index;
        if (!keepsAnchor) _anchor = index;
        OnCaretMoved();
    }

    private void OnCaretMoved()
    {
        _isMoved = true;
        _column = null;
        _blinkStart = Time.UnscaledNow;
    }

    private void End(EditEndReason reason)
    {
        if (!IsFocused) return;

        _endReason = reason;
        if (EventSystem.Current.Selected == SceneObject) EventSystem.Current.Select(null);
        if (IsFocused) OnDeselect();
        _endReason = EditEndReason.UserDeselect;
    }

    /// <summary>A tap ends what is being composed: the button that it is for wants the whole text.</summary>
    private void ConfirmComposition()
    {
        if (_composition.Length == 0) return;

        EventSystem.Current.IgnoreOnce(_composition);
        GameWindow.Current?.StopTextInput();
        OnText(_composition);
    }

    private int IndexAt(Vector2 screenPoint)
    {
        var local = TextLabel.Transform.InverseTransformPoint(new Vector3(screenPoint, 0));
        return TextSteps.Align(_text, CaretMap.Find(TextLabel).IndexAt(new Vector2(local.X, local.Y) - TextLabel.TextOrigin));
    }

    /// <summary>Places the caret, and moves the text so that the caret is in view.</summary>
    private void ShowCaret()
    {
        if (_caretGraphic == null) return;

        var map = CaretMap.Find(TextLabel);
        var caret = map.PlaceOf(_caret + _composition.Length);
        var selected = Frame.HasSelection ? map.AreasOf(Frame.SelectionStartPosition, Frame.SelectionEndPosition) : [];
        _caretGraphic.Show(caret, selected, CaretColor, SelectionColor);
        ScrollArea.Reveal(IsFocused ? caret : null);
        if (IsFocused) AskForTyping(caret);
    }

    private void AskForTyping(CaretPlace caret)
    {
        if (GameWindow.Current is not { } window) return;

        var viewport = InputQueue.Current.Viewport;
        var origin = TextLabel.TextOrigin;
        var top = TextLabel.Transform.TransformPoint(new Vector3(origin.X + caret.X, origin.Y - caret.Top, 0));
        var (at, height) = (viewport.ToWindow(new Vector2(top.X, top.Y)), (caret.Bottom - caret.Top) * viewport.Scale);
        window.StartTextInput(SkiaSharp.SKRectI.Create((int)at.X, (int)at.Y, 2, (int)height), isSecret: IsSecret);
    }
}
