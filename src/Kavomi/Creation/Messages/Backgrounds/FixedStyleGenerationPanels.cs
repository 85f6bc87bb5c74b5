/*
 * Offers two panels that turn picked words into a prompt of fixed wording. The button opens a grid
 * popup with several sets of options, and the popup calls the panel's private Generate with the
 * picked words. That method builds the request and passes it to the Generate of the base class,
 * which shows progress and applies the picture. The words are read by position, so the order of
 * the sets in a popup and the indexes in Generate must be changed together.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.ClientServer.ImageGeneration;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.VideoMessage;

/// <summary>A button that paints in one style of the app's own.</summary>
public abstract class FixedStyleGenerationPanel : BaseImageGenerationPanel
{
    /// <summary>
    /// One list serves both panels, so a change to one of its options, such as setting a Label,
    /// reaches the popups of both.
    /// </summary>
    protected static readonly List<BackgroundOption> COLOURS = ToOptions(
        ("🔴", "Red"), ("🟠", "Orange"), ("🟡", "Yellow"), ("🟢", "Green"), ("🔵", "Blue"), ("🟣", "Purple"), ("🟤", "Brown"), ("⚪", "White"),
        ("⚫", "Black"));

    [Expected] private Button _generateButton = null!;

    [Expected] public Sprite Logo { get; private set; } = null!;

    public abstract void OpenGenerationPopup();

    /// <summary>
    /// The symbol is what the user sees, the word is what goes into the prompt: ("🔴", "Red") shows
    /// the circle and sends "Red".
    /// </summary>
    protected static List<BackgroundOption> ToOptions(params (string Symbol, string Word)[] options) =>
        [.. options.Select(option => new BackgroundOption { DisplayValue = option.Symbol, PromptValue = option.Word })];

    protected static BackgroundOptionsSet ToSet(string title, int columns, List<BackgroundOption> options) =>
        new() { Title = title, ColumnsCount = columns, Options = options };

    /// <summary>
    /// Paired with the removal in OnDisabled. Without that, each time the panel is enabled again
    /// one click would open one popup more.
    /// </summary>
    protected override void OnEnabled() => _generateButton.OnClick += OpenGenerationPopup;

    protected override void OnDisabled()
    {
        _generateButton.OnClick -= OpenGenerationPopup;
        // The base class cancels the running painting here, so this call must stay in the
        // override.
        base.OnDisabled();
    }
}

/// <summary>A small fluffy animal in a place of the user's choice.</summary>
public sealed class ReplicateGenerationPanel : FixedStyleGenerationPanel
{
    private const string NAME = "Fluffy Animal v2";
    private const string MODEL_VERSION = "4b8e37b91a60fdc9dba0e17a73267b5428afc232a9d2e33e67895fe521514536";

    private static readonly List<BackgroundOption> ANIMALS = ToOptions(
        ("🐇", "Rabbit"), ("🐵", "Monkey"), ("🐄", "Cow"), ("🦔", "Hedgehog"), ("🐹", "Hamster"), ("🦉", "Owl"), ("🐈", "Cat"), ("🐎", "Horse"),
        ("🦡", "Badger"), ("🦜", "Parrot"), ("🐻", "Bear"), ("🐯", "Tiger"), ("🦙", "Llama"), ("🦆", "Duck"), ("🐼", "Panda"), ("🦄", "Unicorn"),
        ("🐁", "Mouse"), ("🐺", "Wolf"), ("🐘", "Elephant"), ("🐧", "Penguin"), ("🦭", "Seal"), ("🦊", "Fox"), ("🐕", "Dog"), ("🦒", "Giraffe"),
        ("🦁", "Lion"));

    /// <summary>
    /// The words carry their article because they are put unchanged after "likes" in the prompt. An
    /// entry without one, such as "Beach", would break the sentence.
    /// </summary>
    private static readonly List<BackgroundOption> PLACES = ToOptions(
        ("🏖", "a Beach"), ("🏙", "the City"), ("⛰", "a Mountain"), ("🏫", "a School"), ("🍝", "a Restaurant"), ("🛏", "a Bedroom"),
        ("🎭", "a Stage"),
        ("🏰", "a Castle"), ("💃", "a Ballroom"));

    /// <summary>
    /// The sets give the words their places: animal is 0, colour 1, place 2.
    /// </summary>
    public override void OpenGenerationPopup() => ShowPopup(new AiGridPopupConfiguration(
        Logo, [ToSet("Pick an animal", 5, ANIMALS), ToSet("Pick a color", 3, COLOURS), ToSet("Pick a place", 3, PLACES)], Generate));

    private void Generate(string[] words)
    {
        // Colour comes before animal in the sentence, hence index 1 before 0. Rabbit, Red and a
        // Beach become "some traits from a Red Rabbit" and "someone who likes a Beach".
        var prompt = "In the style of TOK, generate a background image where one small cute Pixar like full body fluffy fantasy animal is positioned "
            + $"in the bottom right corner. The animal should have some traits from a {words[1]} {words[0]}, and the image is for someone who likes "
            + $"{words[2]}.";
        // The size is upright, 576 by 1024 or 9:16. One output is asked for, as the base class
        // applies a single file.
        var request = new ReplicateRequest
        {
            Version = MODEL_VERSION,
            Input = new ReplicateInput
            {
                Prompt = prompt,
                Negative_prompt = "The image should not contain any characters except for the animal, no text and no borders.",
                Width = 576, Height = 1024, Num_inference_steps = 25, High_noise_frac = 0.8f, Lora_scale = 0.8f, Num_outputs = 1,
                Guidance_scale = 7.5f,
            },
        };
        // The request as first argument selects the inherited overload, not this method again. The
        // words and the full prompt go along for analytics.
        Generate(request, new() { ["Name"] = NAME, ["Options Selected"] = words, ["Prompt"] = prompt });
    }
}

/// <summary>A poster of a sign of the zodiac.</summary>
public sealed class StabilityGenerationPanel : FixedStyleGenerationPanel
{
    private const string NAME = "Zodiac Sign";

    private static readonly List<BackgroundOption> SIGNS = ToOptions(
        ("♈", "Aries"), ("♉", "Taurus"), ("♊", "Gemini"), ("♋", "Cancer"), ("♌", "Leo"), ("♍", "Virgo"), ("♎", "Libra"), ("♏", "Scorpio"),
        ("♐", "Sagittarius"), ("♑", "Capricorn"), ("♒", "Aquarius"), ("♓", "Pisces"));

    public override void OpenGenerationPopup()
    {
        // The signs get their names as labels, which ToOptions leaves unset. The list is static,
        // so later openings write the same values again.
        foreach (var sign in SIGNS) sign.Label = sign.PromptValue;
        ShowPopup(new AiGridPopupConfiguration(Logo, [ToSet("Pick a sign", 4, SIGNS), ToSet("Pick a color", 3, COLOURS)], Generate));
    }

    private void Generate(string[] words)
    {
        // The order follows the sets of the popup: Leo and Blue give "a Leo poster" that is
        // "inspired by Blue".
        var (sign, colour) = (words[0], words[1]);
        var prompt = new TextPrompt
        {
            Text = $"Generate a background image. The background image should be a {sign} poster. The {sign} symbol should be featured in the center "
                + $"of the image as a symbol and the image also be inspired by {colour}.",
            Weight = 1,
        };
        // The first prompt, with weight 1, says what is wanted. The two with weight -1 steer the
        // picture away from blur, text and people.
        var request = new CreateImageRequest
        {
            Engine = "stable-diffusion-xl-1024-v1-0", Width = 768, Height = 1344, CfgScale = 7, Steps = 25,
            TextPrompts =
            [
                prompt, new TextPrompt { Text = "Blurry or pixelated image.", Weight = -1 },
                new TextPrompt { Text = "Any text or people.", Weight = -1 },
            ],
        };
        Generate(async _ =>
        {
            var answer = await Ravura.GenerateImage(request);
            return (answer, answer.Model?.UploadId, answer.Model?.LocalFilePath);
        }, new() { ["Name"] = NAME, ["Options Selected"] = words, ["Prompt"] = prompt });
    }
}
