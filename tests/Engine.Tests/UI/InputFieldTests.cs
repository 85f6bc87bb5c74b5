/*
 * Types, taps, drags and composes text in one input field and checks its text, its caret and what
 * its label shows. The constructor builds the field and logs the reasons for beginning and ending
 * as well as submitted texts in _log. Text and ShownText are compared separately, since dots and
 * unconfirmed composed text appear only in the label. Positions are indices into the string, where
 * an emoji takes several places, and PlaceOf turns them into points for the finger. Input added
 * directly to the queue takes effect when a frame is next stepped, by the test or by a Finger
 * call.
 */
using System.Numerics;
using Engine.Device;
using Engine.Input;
using Engine.UI;
using Engine.Windowing;
using SDL;
using static SDL.SDL_Keycode;

namespace Engine.Tests.UI;

public class InputFieldTests : UITest
{
    private readonly List<string> _log = [];
    private readonly InputField _field;

    public InputFieldTests()
    {
        var root = SceneObject.CreateRect("field", Page);
        root.Rect!.SizeDelta = new Vector2(800, 120);
        var label = SceneObject.CreateRect("label", root.Transform).AddComponent<Label>();
        label.Rect.Stretch(20, 0, 20, 0);
        // Kept inactive while the component is added, so that the field already has its label when
        // it is switched on.
        root.SetActive(false);
        _field = root.AddComponent<InputField>();
        _field.TextLabel = label;
        root.SetActive(true);
        _field.OnBeginEdit += reason => _log.Add(reason.ToString());
        _field.OnEndEdit += end => _log.Add(end.Reason.ToString());
        _field.OnSubmit += text => _log.Add($"submit {text}");
    }

    [Fact]
    public void Typing_goes_to_the_field_that_was_tapped()
    {
        // Nothing is being edited yet, so this text must vanish, as must "late" after Return.
        Finger.Type("lost");
        Finger.Tap(_field.SceneObject);
        Finger.Type("Hello");
        Finger.Press(SDLK_BACKSPACE);
        Finger.Type("p 👋🏽");
        // Steps over the whole emoji, though it is four characters long in the string. Backspace
        // then takes the space before it.
        Finger.Press(SDLK_LEFT);
        Finger.Press(SDLK_BACKSPACE);
        Finger.Press(SDLK_RETURN);
        Finger.Type("late");

        Assert.Equal("Hellp👋🏽", _field.Text);
        // The text is submitted before the end of the editing is told.
        Assert.Equal(["UserSelect", "submit Hellp👋🏽", "KeyboardDone"], _log);
    }

    [Fact]
    public void Enter_begins_a_new_line_where_there_can_be_several()
    {
        _field.IsMultiLine = true;
        Finger.Tap(_field.SceneObject);

        Finger.Type("one");
        Finger.Press(SDLK_RETURN);
        Finger.Type("two");

        Assert.Equal("one\ntwo", _field.Text);
    }

    [Fact]
    public void Escape_cancels_the_editing_before_it_is_the_back_key()
    {
        var backs = 0;
        InputQueue.Current.KeyPressed += _ => backs++;
        Finger.Tap(_field.SceneObject);

        // The field uses up this key, so KeyPressed stays silent. With the editing over, the next
        // Escape gets through.
        Finger.Press(SDLK_ESCAPE);
        Assert.Equal((0, "KeyboardCancel"), (backs, _log[^1]));

        Finger.Press(SDLK_ESCAPE);
        Assert.Equal(1, backs);
    }

    [Fact]
    public void Keys_that_type_letters_do_nothing_else()
    {
        var keys = new List<SDL_Keycode>();
        InputQueue.Current.KeyPressed += key => keys.Add(key.Key);
        Finger.Tap(_field.SceneObject);

        // Space belongs to the text while the field is edited, so listeners for keys must not hear
        // of it. Page Down types nothing and is passed on.
        Finger.Press(SDLK_SPACE);
        Finger.Press(SDLK_PAGEDOWN);

        Assert.Equal([SDLK_PAGEDOWN], keys);
    }

    [Fact]
    public void A_tap_elsewhere_ends_the_editing_unless_the_field_blocks_that()
    {
        Finger.Tap(_field.SceneObject);
        _field.BlocksDeselection = true;
        // A point outside the field. While deselection is blocked, the focus stays and the next
        // letter goes in.
        Finger.Tap(new Vector2(540, 100));
        Finger.Type("a");
        Assert.True(_field.IsFocused);

        _field.BlocksDeselection = false;
        Finger.Tap(new Vector2(540, 100));
        Finger.Type("b");

        Assert.Equal("a", _field.Text);
        Assert.Equal("UserDeselect", _log[^1]);
    }

    [Fact]
    public void Selected_text_is_copied_cut_and_replaced()
    {
        _field.Text = "one two three";
        Finger.Tap(_field.SceneObject);

        _field.SelectRange(4, 7);
        Finger.Press(SDLK_X, SDL_Keymod.SDL_KMOD_CTRL);
        // Both spaces around the word remain, as cutting removes exactly the selected range.
        Assert.Equal(("one  three", "two"), (_field.Text, Clipboard.Current.Text));

        Finger.Press(SDLK_A, SDL_Keymod.SDL_KMOD_CTRL);
        // In a field of one line, a pasted line break becomes a space, and the one at the end is
        // dropped.
        Clipboard.Current.Text = "four\r\nfive\r\n";
        Finger.Press(SDLK_V, SDL_Keymod.SDL_KMOD_CTRL);
        Assert.Equal("four five", _field.Text);
    }

    [Fact]
    public void Edits_are_taken_back_word_by_word_and_made_again()
    {
        Finger.Tap(_field.SceneObject);
        // Sent letter by letter, so the undo steps must come from the words and not from the
        // pieces of input. The space belongs to the second step: taking back " two" leaves "one".
        foreach (var letter in "one two") Finger.Type(letter.ToString());

        Assert.Equal("one", TextAfter(SDLK_Z));
        Assert.Equal("", TextAfter(SDLK_Z));
        Assert.Equal("one", TextAfter(SDLK_Y));
        // Ctrl+Shift+Z does the same as Ctrl+Y.
        Assert.Equal("one two", TextAfter(SDLK_Z, SDL_Keymod.SDL_KMOD_SHIFT));

        string TextAfter(SDL_Keycode key, SDL_Keymod shift = SDL_Keymod.SDL_KMOD_NONE)
        {
            Finger.Press(key, SDL_Keymod.SDL_KMOD_CTRL | shift);
            return _field.Text;
        }
    }

    [Fact]
    public void An_emoji_is_one_letter_and_never_cut()
    {
        // Four people held together by three joiners: eleven characters in the string, but one
        // letter to the reader.
        const string FAMILY = "👨‍👩‍👧‍👦";
        _field.CharacterLimit = 4;
        Finger.Tap(_field.SceneObject);

        Finger.Type("a❤️");
        // The limit of 4 counts letters as seen: a, heart, family and one hand. The second hand is
        // left out whole.
        Finger.Type(FAMILY + "👋🏽👋🏽");
        Assert.Equal($"a❤️{FAMILY}👋🏽", _field.Text);

        // Text set by the program is cut to the limit too, and also between letters.
        _field.Text = "abc" + FAMILY + FAMILY;
        Assert.Equal("abc" + FAMILY, _field.Text);
    }

    [Fact]
    public void What_does_not_go_in_leaves_the_text_as_it_was()
    {
        (_field.ContentType, _field.CharacterLimit, _field.Text) = (ContentType.Pin, 4, "1234");
        Finger.Tap(_field.SceneObject);

        _field.SelectRange(0, 4);
        // The letter doesn't fit a PIN, so the selected text must not be deleted to make room for
        // it. Pasting nothing must spare it as well.
        Finger.Type("x");
        Clipboard.Current.Text = "";
        Finger.Press(SDLK_V, SDL_Keymod.SDL_KMOD_CTRL);
        Assert.Equal("1234", _field.Text);

        _field.CaretPosition = 4;
        // The field is full, so neither the composed digits nor the confirmed ones may leave a
        // fifth dot.
        InputQueue.Current.Add(new TextComposed("56", 0, 2));
        Finger.Type("56");
        Assert.Equal("••••", _field.TextLabel.ShownText);
    }

    [Fact]
    public void The_mouse_selects_by_dragging_and_by_a_double_click()
    {
        _field.Text = "one two three";
        Finger.Tap(_field.SceneObject);
        var start = PlaceOf(4);
        // Lets enough time pass that the next press isn't taken for the second half of a double
        // click.
        Test.Step(20);

        Finger.Drag(start, PlaceOf(7));
        Assert.Equal("two", _field.Frame.SelectedText);

        Test.Step(20);
        // Index 10 lies inside "three", which spans 8 to 13; the double click takes the whole
        // word.
        Finger.Tap(PlaceOf(10));
        Finger.Tap(PlaceOf(10));
        Assert.Equal("three", _field.Frame.SelectedText);
    }

    [Fact]
    public void A_click_with_Shift_selects_up_to_it()
    {
        _field.Text = "one two three";
        Finger.Tap(_field.SceneObject);
        _field.CaretPosition = 4;
        Test.Step(20);

        // No release follows, so Shift is still held during the tap. The selection runs from the
        // caret at 4 to the tapped place at 7.
        InputQueue.Current.Add(new KeyDown(SDLK_LSHIFT, SDL_Keymod.SDL_KMOD_SHIFT, false));
        Finger.Tap(PlaceOf(7));

        Assert.Equal("two", _field.Frame.SelectedText);
    }

    /// <summary>
    /// Letters are judged one by one against the text so far. A minus fits only at the start, a
    /// number takes one point, and an address takes one @ and no two dots in a row. The last row
    /// shows the limit of 10 by itself.
    /// </summary>
    [Theory]
    [InlineData(ContentType.IntegerNumber, "-1a2.3-", "-123")]
    [InlineData(ContentType.DecimalNumber, "1.2.3", "1.23")]
    [InlineData(ContentType.EmailAddress, "a b..c@@d.e", "ab.c@d.e")]
    [InlineData(ContentType.Pin, "12ab34", "1234")]
    [InlineData(ContentType.Standard, "1234567890123", "1234567890")]
    public void Only_letters_that_fit_the_content_go_in(ContentType type, string typed, string expected)
    {
        (_field.ContentType, _field.CharacterLimit) = (type, 10);
        Finger.Tap(_field.SceneObject);

        Finger.Type(typed);

        Assert.Equal(expected, _field.Text);
    }

    [Fact]
    public void A_password_shows_dots_and_cannot_be_copied()
    {
        // A known content, to show that copying left the clipboard alone.
        Clipboard.Current.Text = "before";
        (_field.ContentType, _field.Text) = (ContentType.Password, "secret");
        Finger.Tap(_field.SceneObject);

        Finger.Press(SDLK_A, SDL_Keymod.SDL_KMOD_CTRL);
        Finger.Press(SDLK_C, SDL_Keymod.SDL_KMOD_CTRL);

        Assert.Equal(("••••••", "before"), (_field.TextLabel.ShownText, Clipboard.Current.Text));

        // Composed text must not show in a password either, though it isn't part of the text yet.
        InputQueue.Current.Add(new TextComposed("^", 0, 1));
        Test.Step();
        Assert.DoesNotContain("^", _field.TextLabel.ShownText);
    }

    [Fact]
    public void Composed_text_shows_at_once_and_counts_when_it_is_confirmed()
    {
        _field.Text = "ab";
        Finger.Tap(_field.SceneObject);
        _field.CaretPosition = 1;

        InputQueue.Current.Add(new TextComposed("に", 0, 1));
        Test.Step();
        Assert.Equal(("aにb", "ab"), (_field.TextLabel.ShownText, _field.Text));

        // The confirmed text takes the place of the composed one, even if it differs, and goes in
        // at the caret between a and b.
        Finger.Type("日");
        Assert.Equal("a日b", _field.Text);
    }

    [Fact]
    public void A_tap_takes_what_is_still_composed_into_the_text_once()
    {
        Finger.Tap(_field.SceneObject);
        // Keeps the field in focus, so that the tap ends only the composing and not the editing.
        _field.BlocksDeselection = true;
        InputQueue.Current.Add(new TextComposed("안", 0, 1));

        Finger.Tap(new Vector2(540, 100));
        Assert.Equal("안", _field.Text);

        _field.Text = "";
        InputQueue.Current.Add(new TextComposed("", 0, 0));
        Finger.Type("안"); // some input methods hand it over when they are stopped
        Assert.Equal("", _field.Text);

        // A new composition makes the same text count again, so only the repeated handing over is
        // ignored.
        InputQueue.Current.Add(new TextComposed("안", 0, 1));
        Finger.Type("안");
        Assert.Equal("안", _field.Text);
    }

    [Fact]
    public void What_is_composed_stays_where_it_was_when_the_caret_or_the_text_is_changed()
    {
        _field.Text = "abc";
        Finger.Tap(_field.SceneObject);
        _field.CaretPosition = 3;
        InputQueue.Current.Add(new TextComposed("안", 0, 1));
        Test.Step();

        // The program shortens the text under the composition. The label must follow at once and
        // keep the composed letter at the end.
        _field.Text = "bc";
        Assert.Equal("bc안", _field.TextLabel.ShownText);

        Test.Step(20);
        // The tap confirms the letter where it was being composed, and only then moves the caret
        // to 0. The other order would give "안bc".
        Finger.Tap(PlaceOf(0));
        Assert.Equal(("bc안", 0), (_field.Text, _field.CaretPosition));
    }

    /// <summary>
    /// Hebrew runs from right to left, so the right arrow leads back towards the start of the
    /// string, from 1 to 0.
    /// </summary>
    [Theory]
    [InlineData("one", 2)]
    [InlineData("שלום", 0)]
    public void The_arrow_keys_move_the_caret_the_way_they_point(string text, int behindRightArrow)
    {
        _field.Text = text;
        Finger.Tap(_field.SceneObject);
        _field.CaretPosition = 1;

        Finger.Press(SDLK_RIGHT);

        Assert.Equal(behindRightArrow, _field.CaretPosition);
    }

    [Fact]
    public void The_caret_keeps_its_column_across_a_shorter_line()
    {
        (_field.IsMultiLine, _field.Text) = (true, "a long line\nab\na long line");
        Finger.Tap(_field.SceneObject);
        _field.CaretPosition = 8;

        Finger.Press(SDLK_DOWN);
        // The second line begins at 12 and has two letters, so column 8 is held to its end at 14.
        // The column is remembered: the third line begins at 15, and 15 + 8 = 23.
        Assert.Equal(14, _field.CaretPosition);
        Finger.Press(SDLK_DOWN);

        Assert.Equal(23, _field.CaretPosition);
    }

    [Fact]
    public void The_end_of_a_wrapped_line_is_no_place_inside_an_emoji()
    {
        (_field.IsMultiLine, _field.Text) = (true, string.Concat(Enumerable.Repeat("👋", 60)));
        Finger.Tap(_field.SceneObject);
        _field.CaretPosition = 0;

        // Goes to the end of the first wrapped line, which is not the end of the text. A caret
        // placed inside an emoji there would let the "a" split its two halves, which would show as
        // U+FFFD.
        Finger.Press(SDLK_END);
        Finger.Type("a");

        // Makes sure that the text did wrap, without which the test would prove nothing.
        Assert.True(_field.TextLabel.Lines.Count > 1);
        Assert.DoesNotContain('\uFFFD', _field.TextLabel.ShownText);
    }

    [Fact]
    public void The_caret_stays_in_view_in_a_text_longer_than_the_field()
    {
        Finger.Tap(_field.SceneObject);
        Finger.Type(string.Concat(Enumerable.Repeat("long text ", 12)));
        Test.Step();

        // The label reaches from 160 to 920, which is the field's 140 to 940 less the margins of
        // 20. The text must have scrolled for its end to lie in there.
        Assert.InRange(PlaceOf(_field.Text.Length).X, 160, 922);

        Finger.Press(SDLK_HOME);
        Test.Step();
        Assert.InRange(PlaceOf(0).X, 158, 170);
    }

    [Fact]
    public void A_field_narrower_than_its_margins_can_be_typed_into()
    {
        // The margins take 40 together, so the label's width comes out negative.
        _field.SceneObject.Rect!.SetWidth(30);
        Finger.Tap(_field.SceneObject);

        Finger.Type("wide");
        Test.Step();

        Assert.Equal("wide", _field.Text);
        Assert.Empty(Test.Errors);
    }

    /// <summary>
    /// Gives the point on the screen for an index, halfway up the caret. Caret places count y
    /// downwards from the text's origin, while the transform counts upwards, hence the subtraction.
    /// The result holds until the text scrolls or changes, so it is asked for anew before each use.
    /// </summary>
    private Vector2 PlaceOf(int index)
    {
        var caret = CaretMap.Find(_field.TextLabel).PlaceOf(index);
        var origin = _field.TextLabel.TextOrigin;
        var point = _field.TextLabel.Transform.TransformPoint(
            new Vector3(origin.X + caret.X, origin.Y - (caret.Top + caret.Bottom) / 2, 0));
        return new Vector2(point.X, point.Y);
    }
}
