/*
 * Types into a rich text field with the mention and hashtag panels attached, and checks what the
 * field stores. Letters go in one at a time through the bench's finger, the panels ask the
 * scripted backend for matches, and a tap, Enter or the end of a word puts a link into RichText.
 * As the answers take some steps to show, tests wait with StepUntil before they choose.
 */
using System.Numerics;
using Engine.Input;
using Engine.Windowing;
using Kavomi.Tests.UI;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common.InputFields;

namespace Kavomi.Tests.Social;

/// <summary>Mentions and hashtags while one types.</summary>
public sealed class TagPanelTests : IDisposable
{
    private const string ANN = """<link="mention:7"><style="Mention">@person7</style></link>""";

    private readonly PieceBench _bench = new();
    private readonly RichInputField _field;

    public TagPanelTests()
    {
        // The third argument is the searched text. For "rob" the name that merely contains it
        // comes first, so the order of the answer alone would pick the wrong person. Hashtags are
        // always answered with Dance, whatever was typed.
        _bench.Backend
            .On(nameof(IRavura.GetProfiles),
            call => Task.FromResult(new ProfilesResult<Profile>(call[2] switch
            {
                "per" => [PieceBench.Person(7)],
                "rob" => [new Profile { MainGroupId = 1, NickName = "tinyrobot" }, new Profile { MainGroupId = 2, NickName = "robin" }],
                _ => [],
            })))
            .On(nameof(IRavura.GetHashtags),
            call => Task.FromResult(new ArrayResult<HashtagInfo>([new HashtagInfo { Id = 3, Name = "Dance" }])));
        _field = _bench.Put<ColumnLayout>("RichTextInput").GetComponentInChildren<RichInputField>()!;
        _bench.Put<MentionsPanel>("MentionsPanel", new(900, 600)).InputField = _field;
        _bench.Put<HashtagsPanel>("HashtagsPanel").InputField = _field;
        _field.Select();
    }

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void A_list_of_hashtags_stays_after_a_blank()
    {
        var list = _bench.Put<HashtagsPanel>("HashtagsList", new(900, 600));

        // The blank at the end would finish a hashtag in a text field, but a list shown on its own
        // has to stay open. The ten further steps give it time to close by mistake.
        list.Show("dance ");
        _bench.StepUntil(() => _bench.Shows("# Dance"));
        _bench.Step(10);

        Assert.True(list.IsActive);
    }

    [Fact]
    public void A_chosen_person_takes_the_place_of_the_typed_word()
    {
        Type("Hi @per");
        _bench.StepUntil(() => _bench.Shows("person 7"));
        _bench.Tap("person 7");
        Type("!");

        Assert.Equal($"Hi {ANN} !", _field.RichText);
        Assert.True(_field.IsFocused);
    }

    [Fact]
    public void A_chosen_person_takes_the_place_of_what_is_still_composed_too()
    {
        Type("@per");
        _bench.StepUntil(() => _bench.Shows("person 7"));
        // Text still being composed is not yet part of the field's content. Choosing a person must
        // drop it, or "li li" would be left beside the mention.
        InputQueue.Current.Add(new TextComposed("li li", 0, 5));
        _bench.Tap("person 7");

        Assert.Equal($"{ANN} ", _field.RichText);
    }

    [Fact]
    public void Enter_takes_the_name_that_begins_with_what_was_typed()
    {
        Type("@rob");
        _bench.StepUntil(() => _bench.Shows("robin"));

        // Enter has to take robin, id 2, and not tinyrobot, which heads the list.
        _bench.Finger.Press(SDL.SDL_Keycode.SDLK_RETURN);

        Assert.Contains("mention:2", _field.RichText);
    }

    [Fact]
    public void Hashtags_that_could_not_be_read_are_offered_later()
    {
        // The first request fails and the second succeeds. A third one would throw, as the queue
        // is empty by then.
        var answers = new Queue<ArrayResult<HashtagInfo>>([new("offline"), new([new HashtagInfo { Id = 3, Name = "Dance" }])]);
        _bench.Backend.On(nameof(IRavura.GetHashtags), _ => Task.FromResult(answers.Dequeue()));

        Type("#dan");

        _bench.StepUntil(() => _bench.Shows("# Dance"));
    }

    /// <summary>
    /// A blank or a punctuation mark ends the word. A known tag takes the server's spelling and id,
    /// so "dance" becomes "#Dance" with id 3, while an unknown one keeps its spelling and gets id
    /// 0. The "@" inside "mail@per" starts no mention.
    /// </summary>
    [Theory]
    [InlineData("#dance now", """<link="hashtag:3"><b>#Dance</b></link> now""")]
    [InlineData("#dance!", """<link="hashtag:3"><b>#Dance</b></link>!""")]
    [InlineData("mail@per #new ", """mail@per <link="hashtag:0"><b>#new</b></link> """)]
    public void A_finished_word_becomes_a_hashtag(string typed, string stored)
    {
        Type(typed);
        _bench.StepUntil(() => _field.RichText == stored);
        // The caret counts in the visible text, which is shorter than RichText with its tags, and
        // has to end up behind the last letter.
        Assert.Equal(_field.Text.Length, _field.CaretPosition);
    }

    [Fact]
    public void A_field_that_holds_on_to_its_focus_does_so_beside_a_panel()
    {
        _field.BlocksDeselection = true;
        Type("Hi");
        _bench.Step(2);

        // A tap close to the screen's edge, away from the field, which would otherwise take the
        // focus from it.
        _bench.Finger.Tap(new Vector2(540, 5));

        Assert.True(_field.IsFocused);
    }

    private void Type(string text)
    {
        foreach (var letter in text) _bench.Finger.Type(letter.ToString());
    }
}
