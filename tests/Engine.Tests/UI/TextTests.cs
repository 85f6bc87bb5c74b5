/*
 * Checks how labels turn their source into shown letters, lines, links and pages. A test makes a
 * label, changes its text, width or mode, and reads the result straight away; only the column test
 * steps frames, because there a layout has to place several objects. Letters are counted from zero
 * in the order they were typed, without the tags. Fonts, colours and styles come from the look
 * that UITest writes.
 */
using System.Numerics;
using Engine.Documents;
using Engine.Files;
using Engine.UI;

namespace Engine.Tests.UI;

public class TextTests : UITest
{
    /// <summary>
    /// A tag vanishes only if its name and value can be read. The colour #12 cannot, so that
    /// opening tag stays visible while its closing tag goes. Tags may also overlap, with the outer
    /// one closed first.
    /// </summary>
    [Theory]
    [InlineData("plain", "plain")]
    [InlineData("<b>bold</b> <size=50%>small</size>", "bold small")]
    [InlineData("1 < 2 > 0 <what> <b", "1 < 2 > 0 <what> <b")]
    [InlineData("<color=#12>odd</color>", "<color=#12>odd")]
    [InlineData("<b><i>over</b>lap</i>", "overlap")]
    [InlineData("<noparse><b></noparse>", "<b>")]
    public void Known_tags_vanish_and_all_else_shows_as_typed(string source, string shown)
    {
        var label = AddLabel(source);

        Assert.Equal(shown, label.ShownText);
        // Drawn only to bring out errors; the picture has to be disposed of by whoever asked for
        // it.
        Draw().Dispose();
        Assert.Empty(Test.Errors);
    }

    [Fact]
    public void Text_of_others_shows_its_tags()
    {
        var label = AddLabel("<size=500>me</size>");
        label.IsRich = false;

        Assert.Equal("<size=500>me</size>", label.ShownText);
    }

    [Fact]
    public void A_link_is_found_under_the_finger_and_an_emoji_is_one_letter()
    {
        var label = AddLabel("See <link=\"user:7\"><style=loud>👩‍👩‍👧‍👦 Ann</style></link=ellipsized> dance");

        var link = Assert.Single(label.Links);
        // "See " takes letters 0 to 3, so the link begins at 4. The family emoji is one letter and
        // the space another, which makes this the A of "Ann" and five letters in all.
        var letter = label.Letters[link.FirstLetter + 2];
        var middle = label.Transform.TransformPoint(
            new Vector3((letter.Left + letter.Right) / 2, (letter.Ascender + letter.Descender) / 2, 0));

        Assert.Equal(("user:7", "👩‍👩‍👧‍👦 Ann", 4, 5), (link.Id, link.Text, link.FirstLetter, link.LetterCount));
        Assert.Equal("user:7", label.FindLink(new Vector2(middle.X, middle.Y))?.Id);
        Assert.Null(label.FindLink(new Vector2(middle.X + 300, middle.Y)));
    }

    [Fact]
    public void Words_wrap_inside_the_width_and_the_height_follows()
    {
        var column = Add<ColumnLayout>(Page, 540, 960, 400, 1000);
        var label = Add<Label>(column.Transform, 0, 0, 100, 100);
        var below = Add<Image>(column.Transform, 0, 0, 100, 100);
        label.Text = "One two three four five six seven eight nine ten";
        Test.Step();
        // The upper edge of the image below the label. Y grows upwards, so a taller label must
        // make this value smaller.
        var top = below.Rect.GetWorldRect().YMax;

        label.Text += " eleven twelve thirteen fourteen fifteen";
        Test.Step();

        Assert.True(label.Lines.Count > 3);
        Assert.All(label.Letters, letter => Assert.InRange(letter.Right, label.Rect.Rect.XMin, label.Rect.Rect.XMax + label.FontSize));
        Assert.Equal(label.Lines.Count * label.FontSize * label.LineHeight, label.Rect.Height, 2f);
        Assert.True(below.Rect.GetWorldRect().YMax < top);
    }

    [Fact]
    public void A_long_word_breaks_at_its_soft_hyphen_and_only_there_shows_one()
    {
        var label = Add<Label>(Page, 540, 960, 1000, 160);
        label.Text = "Pflaumenbühne";
        var whole = label.GetPreferredSize().X;
        label.Text = "Pflaumen\u00ADbühne";
        var isHiddenInside = label.GetPreferredSize().X == whole;

        // Two pixels too narrow for the whole word. Its 14 letters split into 9, "Pflaumen" with
        // the soft hyphen, and 5. The hyphen now takes up width, so the first line is wider than
        // "Pflaumen" alone.
        label.Rect.SizeDelta = new Vector2(whole - 2, 160);

        Assert.True(isHiddenInside);
        Assert.Equal([9, 5], label.Lines.Select(line => line.LastLetter - line.FirstLetter + 1));
        Assert.True(label.GetPreferredSize(whole - 2).X > label.GetPreferredSize("Pflaumen").X);
    }

    [Theory]
    [InlineData("Supprimer ce personnage ?")]
    [InlineData("Happy birthday 🎉!")]
    [InlineData("生日快乐。")]
    public void Punctuation_takes_what_stands_before_it_to_the_next_line(string text)
    {
        var label = Add<Label>(Page, 540, 960, 1000, 160);
        label.Text = text;
        var width = label.Letters[^1].Right - label.Letters[0].Left;

        label.Rect.SizeDelta = new Vector2(width - 2, 160);

        Assert.Equal((2, 1), (label.Lines.Count, label.Letters[^2].Line));
    }

    [Fact]
    public void Text_that_is_too_long_ends_in_dots_or_goes_on_on_the_next_page()
    {
        var label = AddLabel(string.Join(' ', Enumerable.Repeat("word", 60)));
        label.Overflow = TextOverflow.Ellipsis;

        Assert.True(label.IsCut);
        Assert.Equal(3, label.Lines.Count);

        // With pages no letter is dropped, so the last one lies on the last page, counted from
        // zero.
        label.Overflow = TextOverflow.Page;

        Assert.False(label.IsCut);
        Assert.True(label.PageCount >= 3);
        Assert.Equal(label.PageCount - 1, label.Letters[^1].Page);
    }

    [Fact]
    public void Hebrew_runs_to_the_left_and_numbers_in_it_to_the_right()
    {
        var label = AddLabel("שלום 12 אבג");

        var letters = label.Letters;

        // The positions show the direction of writing: letters 0 and 1 are Hebrew, 5 and 6 are the
        // digits 1 and 2, and 10 is the last Hebrew letter, which stands left of the number.
        Assert.True(letters[0].Left > letters[1].Left);
        Assert.True(letters[5].Left < letters[6].Left);
        Assert.True(letters[10].Left < letters[5].Left);
    }

    [Fact]
    public void A_letter_that_a_font_draws_badly_is_taken_from_another_one()
    {
        var label = AddLabel("b_b");
        label.Font = "Fredoka";

        var letters = label.Letters;

        // The look names the underscore as unwanted in Fredoka. From left edge to left edge, the
        // one taken from another font is narrower than a b.
        Assert.True(letters[2].Left - letters[1].Left < letters[1].Left - letters[0].Left);
    }

    [Fact]
    public void Words_keep_their_distance_whatever_letter_follows()
    {
        var label = AddLabel("In Venice");
        label.Font = "Fredoka";
        // Letter 2 is the space in both texts; a V after it must leave it as wide as an N does.
        var width = WidthOfSpace();

        label.Text = "In Nice";

        Assert.Equal(WidthOfSpace(), width, 0.01f);

        float WidthOfSpace() => label.Letters[2].Right - label.Letters[2].Left;
    }

    [Fact]
    public void A_very_long_text_and_letters_without_font_do_no_harm()
    {
        // 5000 times 22 letters, 110,000 in all.
        var label = AddLabel(string.Concat(Enumerable.Repeat("All work and no play. ", 5000)));
        Draw().Dispose();

        label.Text = "\u1234 \U000E0001 \u0000";
        Draw().Dispose();

        // Half a surrogate pair is no character, so U+FFFD is shown in its place.
        label.Text = "half \uD83D an emoji";
        Draw().Dispose();
        Assert.Equal("half \uFFFD an emoji", label.ShownText);

        Assert.Empty(Test.Errors);
    }

    [Fact]
    public void A_document_takes_colours_distances_and_styles_from_the_look()
    {
        Test.Write("app/templates/Tag.xml", """
            <template><row padding="gap"><text style="louder" color="violet/50" takes="title:text" /><rect slot="true" /></row></template>
            """);
        Test.Write("app/scenes/main.xml", """<scene><canvas><Tag title="New" anchors="fill top" height="90"><icon /></Tag></canvas></scene>""");

        // Both files must be written before this. The weight 700 comes from loud by way of louder,
        // the size 80 from louder itself. The text's own colour wins over the style's: violet at
        // 50 percent has the alpha 80 in hexadecimal.
        var row = Test.World.Scenes.Load("app/scenes/main").Find<RowLayout>()!;
        var label = row.GetComponentInChildren<Label>()!;

        Assert.Equal(24, row.Padding.Left);
        Assert.Equal(("New", 700, 80f), (label.Text, label.Weight, label.FontSize));
        Assert.Equal(Color.Parse("#622ACD80"), label.Color);
        Assert.Equal((Screen.WIDTH, 90f), (row.Rect.Width, row.Rect.Height));
    }

    [Theory]
    [InlineData("Hello", "#FFFFFF", false)]
    [InlineData("Hello", "#1E1533", true)]
    [InlineData("🌕", "#FFFFFF", false)]
    public void An_outline_stands_out_from_letters_and_emoji(string text, string color, bool isLight)
    {
        // Covers the black that Draw clears the screen with, which would pass for a dark outline.
        // The ground's own colour fits neither of the two ranges below.
        var ground = Add<Image>(Page, 540, 960, 1080, 1920);
        ground.Color = Color.Parse("#FFC94A");
        var label = AddLabel(text);
        (label.Color, label.Outline) = (Color.Parse(color), 0.1f);

        using var picture = Draw();

        Assert.Contains(picture.Pixels, pixel => isLight ? pixel is { Red: > 235, Green: > 230, Blue: > 240 } : pixel is { Red: < 45, Green: < 35, Blue: < 65 });
    }

    private Label AddLabel(string text)
    {
        var label = Add<Label>(Page, 540, 960, 600, 160);
        label.Text = text;
        return label;
    }
}
