/*
 * Checks the text fields, from the adapters that give them one interface to the filters, mentions
 * and wrapped captions built on them. AddField puts a field on the page, and _finger taps, types
 * and presses keys on it as a user would. Wrap adds an adapter whose events are written to _log,
 * so that a test can compare their order. Mentions and hashtags go through RichInputFieldUtils and
 * TextBindings, which let one letter in the field stand for a whole link. Captions are tested by
 * writing their wrapped text out and reading it back at other font sizes.
 */
using System.Globalization;
using System.Numerics;
using System.Reflection;
using Common.Hyperlinks;
using Engine.Device;
using Engine.Documents;
using Engine.Input;
using Ravura.Models.VideoServer;
using Ravura.VideoServer;
using SDL;
using UIManaging.Common.InputFields;
using UIManaging.Common.InputFields.Requirements;
using UIManaging.SnackBarSystem;

namespace Kavomi.Tests.UI;

public sealed class InputFieldTests : IDisposable
{
    private const string MENTION = """<link="mention:42"><style="Mention">@ann</style></link>""";

    /// <summary>
    /// Initialisers run from top to bottom, so this has to stay first: the finger is made for
    /// World.Current, and the page is built in the same world.
    /// </summary>
    private readonly AppWorld _app = new();
    private readonly RectTransform _page = SceneObject.CreateRect("page").AddComponent<Canvas>().Rect;
    private readonly Finger _finger = new(World.Current);
    private readonly List<string> _log = [];

    public void Dispose() => _app.Dispose();

    [Fact]
    public void A_standard_field_takes_back_the_letter_that_reaches_the_limit()
    {
        using var adapter = Wrap(AddField<InputField>());
        adapter.CharacterLimit = 10;
        // One letter more than the limit is let in, so that the adapter can notice the eleventh,
        // take it back and report the limit.
        Assert.Equal(11, adapter.CharacterLimit);

        adapter.Select();
        _finger.Type("1234567890");
        _finger.Type("x");
        Assert.Equal("1234567890", adapter.Text);

        adapter.Text = "123456789012";
        Assert.Equal("1234567890", adapter.Text);
        // The value appears once: neither the x that was taken back nor the text that was cut to
        // the same ten letters is reported as a change.
        Assert.Equal(["Visible", "selected", "1234567890", "limit", "limit", "limit"], _log);
    }

    [Fact]
    public void The_largest_height_of_the_screen_keyboard_counts()
    {
        var field = AddField<InputField>();
        using var adapter = Wrap(field);
        var heights = new List<int>();
        adapter.OnKeyboardHeightChanged += heights.Add;
        field.Select();

        foreach (var height in new[] { 800, 0, 700, 0 })
        {
            ScreenKeyboard.Current.Height = height;
            _app.Step(3);
        }

        // The 700 is reported as 800, the largest height so far, while 0 still comes through as 0.
        Assert.Equal([800, 0, 800, 0], heights);
    }

    [Fact]
    public void A_rich_field_tells_how_editing_began_and_ended_unless_code_did_it()
    {
        var field = AddField<RichInputField>();
        using var adapter = Wrap(field);

        adapter.Select();
        adapter.Deselect();
        _finger.Tap(field.SceneObject);
        _finger.Type("hi");
        _finger.Press(SDL_Keycode.SDLK_RETURN);

        // The field is selected by code and then tapped, yet selected and Visible stand here once
        // each. Of the two ends of editing, too, just one is logged as Done.
        Assert.Equal(["selected", "Visible", "hi", "submit hi", "Done"], _log);
    }

    [Fact]
    public void A_mention_is_one_letter_to_type_over_and_a_link_to_store()
    {
        var field = AddField<RichInputField>();
        using var adapter = new InputFieldAdapterFactory().CreateInstance(field, true);
        adapter.Text = $"Hi {MENTION} <b> 👋🏽";
        Assert.Equal("Hi @ann <b> 👋🏽", field.TextLabel.ShownText);
        Assert.Equal("Hi @42 <b> 👋🏽", adapter.GetParsedText());
        Assert.Equal((13, 5), adapter.GetParsedTextLength(8));

        field.Select();
        // Seven presses are enough: one for the mention, five for the tag with the blanks around
        // it and one for the hand with its skin tone.
        for (var i = 0; i < 7; i++) _finger.Press(SDL_Keycode.SDLK_BACKSPACE);
        Assert.Equal("Hi ", adapter.Text);
    }

    [Theory]
    [InlineData("See you @8")]
    [InlineData("ann@8tracks.com")]
    [InlineData(MENTION + "1st of all")]
    [InlineData(MENTION + "<mark=#FF000050>2 much</mark>")]
    public void Only_who_was_chosen_is_mentioned(string typed)
    {
        var field = AddField<RichInputField>();
        using var adapter = new InputFieldAdapterFactory().CreateInstance(field, true);
        adapter.Text = typed;
        var shown = field.TextLabel.ShownText;
        var width = field.TextLabel.GetPreferredSize().X;

        var published = adapter.GetParsedText();
        field.TextLabel.Text = HyperlinkParser.ParseHyperlinks(
            published, new Dictionary<long, string> { [8] = "juno", [42] = "ann", [421] = "juno", [422] = "juno" }, null, "Mention");

        // U+2060 is a word joiner without width that may part a mention from what follows. It is
        // taken out for the comparison, and the equal widths show that a reader does not see it.
        Assert.Equal(shown, field.TextLabel.ShownText.Replace("\u2060", ""));
        Assert.Equal(width, field.TextLabel.GetPreferredSize().X, 0.5f);
    }

    [Fact]
    public void A_mention_is_a_name_for_other_programs_and_a_mention_again_when_it_is_pasted_here()
    {
        var field = AddField<RichInputField>();
        RichInputFieldUtils.AddBindingsFromText(MENTION);
        field.RichText = $"Hi {MENTION}";
        field.Select();

        _finger.Press(SDL_Keycode.SDLK_A, SDL_Keymod.SDL_KMOD_CTRL);
        _finger.Press(SDL_Keycode.SDLK_X, SDL_Keymod.SDL_KMOD_CTRL);
        // The clipboard gets the plain name for other programs, yet pasting here brings back the
        // whole link.
        Assert.Equal(("", "Hi @ann"), (field.Text, Clipboard.Current.Text));

        _finger.Press(SDL_Keycode.SDLK_V, SDL_Keymod.SDL_KMOD_CTRL);
        Assert.Equal($"Hi {MENTION}", field.RichText);

        // Control and backspace remove a word, and the mention goes as one.
        _finger.Press(SDL_Keycode.SDLK_BACKSPACE, SDL_Keymod.SDL_KMOD_CTRL);
        Assert.Equal("Hi ", field.Text);
    }

    [Fact]
    public void The_part_beyond_a_limit_can_be_marked_and_the_mark_goes_with_the_next_edit()
    {
        var field = AddField<RichInputField>();
        using var adapter = new InputFieldAdapterFactory().CreateInstance(field, true);

        adapter.SetTextWithoutNotify("12345<mark=#FF000050>678</mark>");
        Assert.Equal(("12345678", "12345<mark=#FF000050>678</mark>"), (field.TextLabel.ShownText, adapter.Text));

        field.Select();
        _finger.Type("9");
        Assert.Equal("123456789", adapter.Text);
    }

    [Fact]
    public void Tags_are_registered_once_and_taken_out_of_published_texts()
    {
        var hashtag = RichInputFieldUtils.GetHashtagBindingData(new HashtagInfo { Id = 5, Name = "dance" });

        // Same compares references: a second tag with equal id and name must return the first
        // binding, not an equal copy.
        Assert.Same(hashtag, RichInputFieldUtils.GetHashtagBindingData(new HashtagInfo { Id = 5, Name = "dance" }));
        Assert.Equal("@annlee", RichInputFieldUtils.GetMentionBindingData(new Mention { GroupId = 1, Name = "Ann  Lee" }).Name);
        // The tags that belong to the hashtag are removed, while those that stand in the text
        // itself stay.
        Assert.Equal("#dance <sub>2</sub>", RichInputFieldUtils.GetParsedText(hashtag.RichText + " <sub>2</sub>"));
    }

    [Fact]
    public void Two_who_have_had_the_same_name_stay_apart()
    {
        var field = AddField<RichInputField>();
        var other = RichInputFieldUtils.GetMentionBindingData(new Mention { GroupId = 50, Name = "ann" });

        RichInputFieldUtils.AddBindingsFromText(MENTION);
        field.RichText = MENTION + other.RichText;

        Assert.Equal(("@ann@ann", MENTION + other.RichText), (field.TextLabel.ShownText, field.RichText));
    }

    [Fact]
    public void A_password_shows_stars_until_its_toggle_lets_it_be_seen()
    {
        var toggle = SceneObject.CreateRect("toggle", _page).AddComponent<Toggle>();
        toggle.IsOn = true;
        var field = AddField<RichInputField>(made => Fill(made.AddComponent<PasswordLiveFilter>(), "_passwordVisibilityToggle", toggle));
        field.Select();

        _finger.Type("abc");
        Assert.Equal("***", field.TextLabel.ShownText);

        toggle.IsOn = false;
        _app.Step();
        Assert.Equal("abc", field.TextLabel.ShownText);
    }

    [Fact]
    public void Small_letters_are_forced_on_typed_and_on_set_text()
    {
        CultureInfo.CurrentCulture = new CultureInfo("tr-TR"); // where the small I has no dot
        var field = AddField<RichInputField>(made => made.AddComponent<ForceLowerCaseFilter>());
        field.Select();

        _finger.Type("Ann");
        Assert.Equal("ann", field.Text);

        // Lowering by the rules of this culture would give ırıs, so the filter must not use them.
        field.Text = "IRIS";
        _app.Step();
        Assert.Equal("iris", field.Text);
    }

    [Theory]
    [InlineData("0123456789x", "0123456789", 10, 1)]
    [InlineData("012345678👋🏽👋🏽", "012345678👋🏽", 13, 1)]
    [InlineData("@ann_lee 1x", "@ann_lee 1", 10, 1)]
    [InlineData("short", "short", 5, 0)]
    public void Letters_beyond_the_limit_go_again_and_a_message_says_why(string typed, string kept, int caret, int messages)
    {
        // In the field the mention is a single code point, but it counts with its eight shown
        // letters: 8 + 1 + 1 = 10, so the x goes.
        var mention = TextBindings.Current.Add("@ann_lee", MENTION).CodePoint.ToString();
        var (field, bars) = AddLimitedField(10);
        field.Select();

        _finger.Type(typed.Replace("@ann_lee", mention));
        _app.Step();

        Assert.Equal(kept, field.Text.Replace(mention, "@ann_lee"));
        Assert.Equal(messages, bars.GetComponentsInChildren<SnackBar>().Length);
        // With a mention the caret counts one place for the whole name, so the number in the test
        // data does not apply.
        if (!typed.Contains('@')) Assert.Equal(caret, field.CaretPosition);

        var over = new TextEditFrame("a text that is too long", 3, 3);
        // The first frame is the new one, the second the one before. The edit shortens the text
        // from 24 to 23 letters, and although that is still beyond the limit of 10 it is left as
        // it is.
        Assert.Equal(over, field.GetComponent<CharacterLimitFilter>()!.ProcessTextEditUpdate(over, over with { Text = "a text that was too long", SelectionStartPosition = 4 }));
    }

    [Fact]
    public void An_edit_that_breaks_the_pattern_is_undone()
    {
        var field = AddField<RichInputField>(made => made.AddComponent<RegexLiveProcessingFilter>().Regex = "^[a-z0-9]*$");
        field.Select();

        // Typed one by one, each letter is an edit of its own, so the blank and the hyphen are
        // undone and the rest stays.
        foreach (var letter in "ab c-1") _finger.Type(letter.ToString());

        Assert.Equal("abc1", field.Text);
    }

    [Fact]
    public void A_requirement_shows_its_state_in_picture_and_colour()
    {
        var states = new List<RequirementValidationState>();
        var requirement = new InputRequirement(RequirementValidationState.Idle);
        requirement.ValidationStateChanged += states.Add;
        var (text, valid, invalid) = (Make<Label>(), Make<Icon>(), Make<Icon>());
        var panel = SceneObject.CreateRect("panel", _page).AddComponent<InputRequirementInfoPanel>();
        Fill(panel, "_text", text);
        Fill(panel, "_validationStatesMap", new RequirementValidationStatesDictionary
        {
            [RequirementValidationState.Valid] = valid, [RequirementValidationState.Invalid] = invalid,
        });

        panel.Initialize(requirement);
        Assert.False(valid.SceneObject.IsActive || invalid.SceneObject.IsActive);

        requirement.ValidationState = RequirementValidationState.Valid;
        // Setting the same state again must raise no event, which is why Valid occurs once in the
        // list below.
        requirement.ValidationState = RequirementValidationState.Valid;
        requirement.ValidationState = RequirementValidationState.Invalid;

        Assert.Equal((false, true), (valid.SceneObject.IsActive, invalid.SceneObject.IsActive));
        Assert.Equal(new Color(0.96f, 0.17f, 0.43f), text.Color);
        Assert.Equal([RequirementValidationState.Valid, RequirementValidationState.Invalid], states);

        T Make<T>() where T : Component => SceneObject.CreateRect("part", _page).AddComponent<T>();
    }

    [Fact]
    public void A_tap_in_an_area_of_the_field_keeps_the_focus()
    {
        var area = SceneObject.CreateRect("area", _page).Rect!;
        (area.SizeDelta, area.Position) = (new Vector2(100), new Vector3(540, 300, 0));
        var field = AddField<IgnoredDeselectableAreaRichInputField>();
        field.AddIgnoreDeselectOnRect(area);
        var deselections = 0;
        Listen(field.onDeselect, () => deselections++);
        field.Select();

        _finger.Tap(new Vector2(540, 300));
        // The tap in the area still raises onDeselect once, so a listener must not take that event
        // as proof that the focus is gone.
        Assert.Equal((true, 1), (field.IsFocused, deselections));

        _finger.Tap(new Vector2(540, 100));
        Assert.False(field.IsFocused);
    }

    [Fact]
    public void A_caption_is_stored_with_the_line_breaks_it_shows()
    {
        var field = AddField<CaptionInputField>();
        field.IsMultiLine = true;
        field.Text = "one two three four five\nsix";
        field.TextLabel.Rect.SetWidth(200);

        var lines = field.GetParsedText().Split('\n');

        // The typed break alone makes two lines, so more than two show that the breaks from
        // wrapping are stored as well.
        Assert.True(lines.Length > 2);
        // A line that was wrapped keeps its blank at the end, so these lines join without a
        // separator. The typed break stands in place of a blank, which is put back before six.
        Assert.Equal("one two three four five six", string.Concat(lines[..^1]) + " " + lines[^1]);
    }

    [Fact]
    public void A_caption_wraps_anew_when_it_is_enlarged()
    {
        var field = AddField<CaptionInputField>();
        field.IsMultiLine = true;
        field.FontSize = 80;
        field.Text = "Hello world, this is a long caption";
        field.SetParsedText(field.GetParsedText());

        // Changing the size after SetParsedText drops the breaks that came from wrapping. With
        // those made for size 80, the lines could be too wide at 160.
        field.FontSize = 160;

        Assert.Equal(160, field.ShownFontSize);
        Assert.InRange(field.TextLabel.GetPreferredSize(field.GetParsedText()).X, 0, Screen.WIDTH);
    }

    [Theory]
    [InlineData("今日はとても良い天気ですね散歩に行きましょう今日はとても良い天気ですね")]
    [InlineData("🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉🎉")]
    public void A_caption_without_spaces_wraps_anew_too(string text)
    {
        var field = AddField<CaptionInputField>();
        field.IsMultiLine = true;
        field.FontSize = 120;
        field.Text = text;
        var wrapped = field.GetParsedText();
        Assert.Contains('\n', wrapped);

        field.SetParsedText(wrapped);
        field.FontSize = 20;

        // At size 20 the text fits on one line, so the breaks have to vanish without leaving
        // blanks where there were none.
        Assert.Equal((text, text), (field.Text, field.GetParsedText()));
    }

    [Fact]
    public void A_mention_that_is_pasted_into_a_caption_is_a_name()
    {
        var (source, caption) = (AddField<RichInputField>(), AddField<CaptionInputField>());
        RichInputFieldUtils.AddBindingsFromText(MENTION);
        source.RichText = $"Hi {MENTION}";
        source.Select();
        _finger.Press(SDL_Keycode.SDLK_A, SDL_Keymod.SDL_KMOD_CTRL);
        _finger.Press(SDL_Keycode.SDLK_C, SDL_Keymod.SDL_KMOD_CTRL);
        source.Deselect();

        caption.Select();
        _finger.Press(SDL_Keycode.SDLK_V, SDL_Keymod.SDL_KMOD_CTRL);

        Assert.Equal("Hi @ann", caption.Text);
    }

    [Fact]
    public void A_caption_that_two_fingers_have_scaled_keeps_its_lines()
    {
        var field = AddField<CaptionInputField>();
        field.IsMultiLine = true;
        field.FontSize = 80;
        field.Text = "Big words on a small screen that go on for a while";
        var lines = field.GetParsedText();

        foreach (var size in new[] { 50, 90 })
        {
            field.FontSize = size;
            // The size is set first and the lines after it, which keeps the given breaks, even at
            // 90, where they were made for 80. In the other order the caption would wrap anew.
            field.SetParsedText(lines);

            Assert.Equal(lines, field.GetParsedText());
        }
    }

    [Fact]
    public void A_long_caption_is_stored_as_small_as_it_is_shown()
    {
        var field = AddField<CaptionInputField>();
        field.IsMultiLine = true;
        field.FontSize = 160;

        field.Text = string.Concat(Enumerable.Repeat("and on ", 70));

        // 490 letters do not fit at 160, so the field shows them smaller, and the stored lines
        // must fit the screen's height at that size.
        Assert.InRange(field.ShownFontSize, 30, 100);
        Assert.InRange(field.TextLabel.GetPreferredSize(field.GetParsedText()).Y, 0, Screen.HEIGHT);
    }

    [Fact]
    public void A_million_letters_are_cut_in_one_step()
    {
        var filter = AddLimitedField(10).Field.GetComponent<CharacterLimitFilter>()!;
        var pasted = new string('x', 1_000_000) + "end";

        var cut = filter.ProcessTextEditUpdate(new TextEditFrame(pasted, 1_000_000, 1_000_000), new TextEditFrame("end", 0, 0));

        // The limit of 10 leaves room for seven letters beside the old end. The surplus is taken
        // from what was pasted before the caret, which therefore stands at 7.
        Assert.Equal(new TextEditFrame("xxxxxxxend", 7, 7), cut);
    }

    /// <summary>
    /// The += assigns to the parameter, not to the field's member, so the handler counts because
    /// the event object passed in keeps it.
    /// </summary>
    private static void Listen(UIEvent<string> source, Action call) => source += _ => call();

    /// <summary>
    /// Sets a member by its name, as a template would. The name is a plain string, so renaming the
    /// member breaks the tests when they run, not when they compile.
    /// </summary>
    private static void Fill(Component component, string field, object value) =>
        MemberTable.Of(component.GetType()).Find(field)!.Set(component, value);

    private IInputFieldAdapter Wrap(object field)
    {
        var adapter = new InputFieldAdapterFactory().CreateInstance(field, false);
        adapter.OnSelect += () => _log.Add("selected");
        adapter.OnKeyboardStatusChanged += status => _log.Add(status.ToString());
        adapter.OnValueChanged += _log.Add;
        adapter.OnSubmit += text => _log.Add($"submit {text}");
        adapter.CharacterLimitReached += () => _log.Add("limit");
        return adapter;
    }

    private (RichInputField Field, SnackBarManager Messages) AddLimitedField(int limit)
    {
        var bars = World.Current.Get<DocumentStore>().GetTemplate("SnackBarLayer").Copy().GetComponent<SnackBarManager>()!;
        // The filter gets its limit and its message helper while the object is still inactive,
        // before the first letter can reach it.
        var field = AddField<RichInputField>(made =>
        {
            var filter = made.AddComponent<CharacterLimitFilter>();
            Fill(filter, "_characterLimit", limit);
            typeof(CharacterLimitFilter).GetField("_snackBarHelper", BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(
                filter, new SnackBarHelper(bars));
        });
        return (field, bars);
    }

    private T AddField<T>(Action<SceneObject>? prepare = null) where T : TextField
    {
        var root = SceneObject.CreateRect("field", _page);
        // Inactive until the label is set and prepare has added its filters, so that the field
        // finds them complete when it becomes active. The step at the end lets it run once before
        // the test goes on.
        root.SetActive(false);
        root.Rect!.SizeDelta = new Vector2(900, 130);
        var field = root.AddComponent<T>();
        field.TextLabel = SceneObject.CreateRect("text", root.Transform).AddComponent<Label>();
        field.TextLabel.Rect.Stretch();
        prepare?.Invoke(root);
        root.SetActive(true);
        _app.Step();
        return field;
    }
}
