/*
 * Reads the style sheet at construction into fonts, named values and style elements that are kept
 * raw. Values are resolved right then, while a style is merged with its base only when it is first
 * asked for, and the result is kept. Apply writes a style's members onto an object's components
 * and ApplyTo folds them into a text style. Both rest on TryGetMembers, but Apply goes through
 * GetMembers, which throws for an unknown style where ApplyTo returns null. The typed getters
 * parse what Resolve makes of a name.
 */
using System.Globalization;
using System.Xml.Linq;
using Engine.Documents;
using Engine.Files;
using Engine.Tweens;

namespace Engine.UI;

/// <summary>The program's style sheet, look/style.xml: fonts, named values, and styles that elements take on by name.</summary>
public sealed class Look
{
    private const string FILE = "look/style";
    private const string SPRITES = "InlineSprites";

    private readonly Dictionary<string, string> _values = [];
    private readonly Dictionary<string, XElement> _styles = [];
    private readonly Dictionary<string, KeyValuePair<string, string>[]> _members = [];
    /// <summary>
    /// Loaded on first use; a null result is kept too, so the load is not repeated.
    /// </summary>
    private readonly Lazy<SpriteSheet?> _sprites = new(() => Resources.TryLoad<SpriteSheet>(SPRITES));

    public Look()
    {
        // Without the file nothing is filled in: Resolve hands texts back unchanged and no style
        // is found.
        if (!File.Exists(ContentFolder.PathOf(FILE + ".xml"))) return;

        Guarded.Run(() => Read(World.Current.Get<DocumentStore>().Open(FILE).Root));
    }

    public static Look Current => World.Current.Get<Look>();

    /// <summary>The small pictures that any text can name.</summary>
    public SpriteSheet? Sprites => _sprites.Value;

    internal FontLibrary Fonts { get; } = new();

    public Color GetColor(string name) => Color.Parse(Resolve(name));

    public float GetNumber(string name) => float.Parse(Resolve(name), CultureInfo.InvariantCulture);

    public Ease GetEase(string name) => Ease.Parse(Resolve(name));

    /// <summary>Puts values in the place of their names; "ink/40" is the colour ink with an opacity of 40 percent.</summary>
    public string Resolve(string text)
    {
        // A text without small letters, such as "12" or "#FF8000", skips the lookup, so a value's
        // name needs a letter from a to z to be found on its own.
        if (!text.AsSpan().ContainsAnyInRange('a', 'z')) return text;
        if (_values.TryGetValue(text, out var value)) return value;
        // Split keeps empty words, so several spaces in a row survive the joining. In "ink/40 0 2"
        // only the first word changes.
        return text.Contains(' ') || text.Contains('/') ? string.Join(' ', text.Split(' ').Select(ResolveWord)) : text;
    }

    /// <summary>Sets the members that a style names, on whatever components the object has.</summary>
    public void Apply(SceneObject target, string style)
    {
        foreach (var (name, text) in GetMembers(style))
        {
            // The last component that has the member gets the value, and the others are left
            // alone. A name that no component has is passed over.
            foreach (var component in target.Components.Reverse())
            {
                if (MemberTable.Of(component.GetType()).Find(name) is not { } member) continue;

                member.Set(component, ValueReader.Read(text, member.Type));
                break;
            }
        }
    }

    /// <summary>Applies a style that a look may leave out.</summary>
    internal void ApplyDefaults(SceneObject target, string style)
    {
        if (TryGetMembers(style) is not null) Apply(target, style);
    }

    /// <summary>What a style sets, with what it takes over from the one it is based on.</summary>
    /// <exception cref="FormatException">There is no such style.</exception>
    internal KeyValuePair<string, string>[] GetMembers(string style) =>
        TryGetMembers(style) ?? throw new FormatException($"the look has no style '{style}'");

    /// <summary>The looks of a text changed by a style; null when there is no such style.</summary>
    internal TextStyle? ApplyTo(TextStyle text, string style)
    {
        if (TryGetMembers(style) is not { } members) return null;

        foreach (var (name, value) in members)
        {
            // The font is taken as written, while weight, size and colour may be names of values.
            // Other members leave the text as it is.
            text = DocumentMember.KeyOf(name) switch
            {
                "font" => text with { Font = value },
                "weight" => text with { Weight = (int)GetNumber(value) },
                "fontsize" => text with { Size = GetNumber(value) },
                "color" => text with { Color = GetColor(value) },
                _ => text,
            };
        }

        return text;
    }

    private KeyValuePair<string, string>[]? TryGetMembers(string style)
    {
        if (_members.TryGetValue(style, out var known)) return known;
        if (!_styles.TryGetValue(style, out var element)) return null;

        var members = new List<KeyValuePair<string, string>>();
        // The base goes in first so that the style's own attributes can replace its members. A
        // base that does not exist throws.
        if (element.Attribute("based-on") is { } origin) members.AddRange(GetMembers(origin.Value));
        foreach (var attribute in element.Attributes())
        {
            var name = attribute.Name.LocalName;
            if (name is "name" or "based-on") continue;

            // A member set again moves to the end instead of appearing twice: a base with font and
            // color, and a style with its own font, give color, then font.
            members.RemoveAll(member => member.Key == name);
            members.Add(new KeyValuePair<string, string>(name, attribute.Value));
        }

        return _members[style] = [.. members];
    }

    private void Read(XElement root)
    {
        foreach (var element in root.Elements())
        {
            switch (element.Name.LocalName)
            {
                case "font":
                    Fonts.Add((string)element.Attribute("family")!, (int?)element.Attribute("weight") ?? 400,
                        ContentFolder.PathOf(Path.Combine("look", (string)element.Attribute("file")!)), (bool?)element.Attribute("fallback") ?? false,
                        (string?)element.Attribute("unwanted") ?? "");
                    break;
                case "style":
                    // A later style of the same name replaces the earlier one whole; their
                    // attributes are not merged.
                    _styles[(string)element.Attribute("name")!] = element;
                    break;
                default:
                    // Values are resolved in document order, so one can build on names given
                    // before it, not after it. A name given twice makes Add throw, which ends the
                    // reading.
                    foreach (var value in element.Attributes()) _values.Add(value.Name.LocalName, Resolve(value.Value));
                    break;
            }
        }
    }

    private string ResolveWord(string word)
    {
        if (_values.TryGetValue(word, out var value)) return value;

        var slash = word.IndexOf('/');
        if (slash < 0 || !_values.TryGetValue(word[..slash], out var color)) return word;
        // A word whose first part is no colour, or whose rest is no number, stays as it was.
        if (!Color.TryParse(color, null, out var solid)
            || !float.TryParse(word.AsSpan(slash + 1), CultureInfo.InvariantCulture, out var percent))
            return word;

        // The percentage scales the opacity that the colour already has: at 50 percent, "/40"
        // leaves 20.
        Color32 faded = solid.WithAlpha(solid.A * percent / 100f);
        // Capital hex digits matter: Resolve returns such a text at once when it meets it again.
        return $"#{faded.R:X2}{faded.G:X2}{faded.B:X2}{faded.A:X2}";
    }
}
