/*
 * Checks the app's texts: that those asked for exist, that they are translated, and that keys,
 * plurals and server tables are handled as expected. The wide checks gather their input from the
 * app itself, by reflection over its classes, from attributes in its documents, from its world
 * data and from the IL of its methods. Missing texts show up as warnings in the world's log, so
 * these checks first look everything up and then read the log. Tests of one language put a
 * DeviceInfo with that language into the world before creating what reads it.
 */
using System.Globalization;
using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Xml.Linq;
using Engine.Device;
using Engine.Documents;
using Engine.Files;
using Modules.AssetsStoraging.Core;
using Newtonsoft.Json.Linq;
using Ravura.ClientServer.Localization;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Chats;

namespace Kavomi.Tests.App;

public sealed class TextTests : IDisposable
{
    private readonly AppWorld _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Every_text_that_the_program_asks_for_has_been_written()
    {
        // Reading a property is enough here: its value is dropped, and a text that can't be found
        // leaves a warning behind, which is collected at the end.
        foreach (var type in AppClasses.Of<LocalizedTexts>())
        {
            var texts = Activator.CreateInstance(type);
            foreach (var property in type.GetProperties().Where(property => property.PropertyType == typeof(string)))
                property.GetValue(texts);
        }

        // Catches "term" itself as well as compound names such as "title-term", in any element of
        // a scene or template.
        var inDocuments = new[] { "app/scenes", "app/templates" }.SelectMany(DocumentStore.AllPaths)
            .SelectMany(path => XDocument.Load(ContentFolder.PathOf(path + ".xml")).Descendants())
            .SelectMany(element => element.Attributes())
            .Where(attribute => attribute.Name.LocalName == "term" || attribute.Name.LocalName.EndsWith("-term"));
        foreach (var term in inDocuments) Terms.Current.Get(term.Value);
        foreach (var key in FindKeysInCode()) Terms.Current.Get(key);

        // Lists the texts of the warnings instead of counting them, so a failure names what is
        // missing.
        Assert.Empty(_app.Logged.Where(entry => entry.Kind == LogKind.Warning).Select(entry => entry.Text));
    }

    [Fact]
    public void No_translation_is_missing()
    {
        var texts = new TextTable(ContentFolder.PathOf("texts"));

        // Gathers the gaps of the five languages into one list, English included, since a key may
        // also lack that.
        Assert.Empty(new[] { "eng", "fra", "deu", "por", "spa" }.SelectMany(texts.KeysWithout));
    }

    [Fact]
    public void No_page_speaks_only_English()
    {
        // Matched anywhere in the path, so a page is also skipped when one of these words is just
        // a part of its name or folder.
        string[] forDevelopers = ["gallery", "console", "stage", "studio"];
        string[] names = ["Kavomi", "Discord", "TikTok", "Instagram", "YouTube", "Texts"]; // "Texts" is shown to employees

        // A value counts as written text if it is longer than one character and begins with a
        // capital: "Send" would be reported, "x" or "42" would not. Such text belongs in the text
        // tables and is named by a term instead.
        var written = new[] { "app/scenes", "app/templates" }.SelectMany(DocumentStore.AllPaths)
            .Where(path => !forDevelopers.Any(path.Contains))
            .SelectMany(path => XDocument.Load(ContentFolder.PathOf(path + ".xml")).Descendants())
            .SelectMany(element => element.Attributes())
            .Where(attribute => attribute.Name.LocalName is "text" or "title" && attribute.Value.Length > 1 && char.IsUpper(attribute.Value[0]))
            .Select(attribute => attribute.Value);

        Assert.Empty(written.Except(names));
    }

    [Fact]
    public void What_the_server_says_in_English_is_translated()
    {
        // Has to be set before the localizations below are created and used, as the language is
        // taken from the world's device.
        World.Current.Set<DeviceInfo>(new DeviceWithLanguage("de"));
        var quests = new QuestLocalization();
        (LocalizationMapping Texts, string File, string Path)[] said =
        [
            (quests, "start-pack/progress", "$.OnboardingQuests[*].Title"),
            (quests, "start-pack/progress", "$.OnboardingQuests[*].Quests[*].Title"),
            (quests, "start-pack/progress", "$.OnboardingQuests[*].Quests[*].Description"),
            (quests, "economy/seasons", "$[*].Quests[*].Title"),
            (new TemplateRestrictionLocalization(), "start-pack/progress", "$.TemplateFromVideoRestrictionReasons.*"),
        ];

        Assert.All(said, each =>
        {
            var texts = JToken.Parse(File.ReadAllText(ContentFolder.PathOf($"world/{each.File}.json"))).SelectTokens(each.Path)
                .Select(text => text.ToString()).ToArray();
            // A path that matches nothing would pass the next check unnoticed; this makes renamed
            // or moved data fail.
            Assert.NotEmpty(texts);
            // A text that comes back unchanged counts as untranslated.
            Assert.DoesNotContain(texts, text => each.Texts.GetLocalized(text) == text);
        });
        // The same words are a notice in a group chat and get translated, but stay as they are in
        // a private one.
        Assert.Equal("robin hat den Chat verlassen", LastMessage(ChatType.Group));
        Assert.Equal("robin left the chat", LastMessage(ChatType.Private));

        static string LastMessage(ChatType type) =>
            new ChatShortInfo { Type = type, LastMessageText = "robin left the chat" }.GetLastMessage(new ChatNoticeLocalization());
    }

    [Fact]
    public void Everything_in_the_catalogue_has_a_name_in_all_languages()
    {
        (string File, string Path)[] named =
        [
            ("places/set-locations", "$[*].Name"), ("places/set-locations", "$[*].CharacterSpawnPosition[*].Name"),
            ("moves/body-animations", "$..Name"), ("effects/effects", "$..Name"), ("filters/camera-filters", "$..Name"),
            ("wardrobe/items", "$..AssetOfferTitle"), ("start-pack/avatars", "$.ThemeCollections[*].Name"),
            ("economy/seasons", "$[*].Title"), ("sound/playlists", "$[*].Name"),
            ("economy/tasks", "$[*].Name"), ("economy/tasks", "$[*].Description"),
            ("places/background-recipes", "$..Title"), ("places/background-recipes", "$..Label"),
            ("start-pack/editor", "$.CameraCategories[*].Name"), ("start-pack/editor", "$.CameraCategories..DisplayName"),
            ("start-pack/editor", "$['BodyAnimationCategories','SetLocationCategories','VfxCategories'][*].Name"),
            ("start-pack/editor", "$['CameraFilterCategories','VoiceFilterCategories','VoiceFilters'][*].Name"),
        ];

        // Compares by the English wording, not by key. Looking at English is enough, because
        // another test here demands all five languages for each key in the tables.
        var translated = new TextTable(ContentFolder.PathOf("texts")).In(TextTable.ENGLISH)
            .Where(text => text.Key.StartsWith("CATALOGUE_NAME_", StringComparison.Ordinal)).Select(text => text.Value).ToArray();
        Assert.All(named, each =>
        {
            var names = JToken.Parse(File.ReadAllText(ContentFolder.PathOf($"world/{each.File}.json"))).SelectTokens(each.Path)
                .Select(name => name.ToString()).ToArray();
            Assert.NotEmpty(names);
            // Leaves the names without an entry, so a failure shows what has to be added to the
            // tables.
            Assert.Empty(names.Except(translated));
        });
    }

    /// <summary>
    /// A number after @ stands for a member: 3 is in the chat and becomes ann, 4 is not and becomes
    /// "someone". An empty text is described as a photo or video.
    /// </summary>
    [Theory]
    [InlineData("Hi @3", "Hi @ann")]
    [InlineData("Hi @4", "Hi @someone")]
    [InlineData("", "Photo or video")]
    public void The_inbox_says_what_the_last_message_was(string text, string shown)
    {
        var chat = new ChatShortInfo
        {
            Type = ChatType.Private, Members = [new() { Id = 3, Nickname = "ann" }], LastMessageText = text, LastMessageTime = DateTime.UtcNow,
        };

        Assert.Equal(shown, chat.GetLastMessage(new ChatNoticeLocalization()));
    }

    /// <summary>
    /// Zero is where the languages differ: plural in English and Spanish, but singular in French.
    /// </summary>
    [Theory]
    [InlineData("en", 0, "hours")]
    [InlineData("en", 1, "hour")]
    [InlineData("fr", 0, "heure")]
    [InlineData("fr", 2, "heures")]
    [InlineData("de", 1, "Stunde")]
    [InlineData("es", 0, "horas")]
    public void Each_language_has_its_own_singular(string language, int count, string expected)
    {
        World.Current.Set<DeviceInfo>(new DeviceWithLanguage(language));

        // A new Terms is created after the device was set, so the language is that of the case and
        // not one chosen earlier.
        Assert.Equal(expected, new Terms().GetCounted("DIRECT_MESSAGES_LOCKED_POPUP_HOURS", count));
    }

    [Fact]
    public void A_key_given_twice_is_reported_with_both_files()
    {
        var folder = Directory.CreateDirectory(Path.Combine(_app.DataFolder, "texts")).FullName;
        // The two files agree on the key and differ in the English text; the error must name the
        // files in this order.
        File.WriteAllText(Path.Combine(folder, "chats.csv"), "key,note,eng\nSEND,,Send\n");
        File.WriteAllText(Path.Combine(folder, "crews.csv"), "key,note,eng\nSEND,,Post\n");

        var error = Assert.Throws<InvalidDataException>(() => new TextTable(folder));

        Assert.Equal("The text SEND stands in chats.csv and again in crews.csv.", error.Message);
    }

    [Fact]
    public void The_servers_table_adds_texts_and_changes_none()
    {
        // The first key exists already and must keep its own text, while the second is new and is
        // added. The quotes keep the comma inside the value from starting another column.
        Terms.Current.Merge("key,eng\nDATE_TIME_JUST_NOW,Soon\nBRAND_NEW,\"Hello, you\"");

        Assert.Equal("Just now", new DateTimeLocalization().JustNow);
        Assert.Equal("Hello, you", Terms.Current.Get("BRAND_NEW"));
    }

    [Fact]
    public void A_table_of_the_server_that_cannot_be_read_is_passed_over()
    {
        var ravura = StandIn<IRavura>.Create().On(nameof(IRavura.HasCached), arguments =>
        {
            arguments[1] = Path.GetTempPath(); // a folder is refused, as a file of another user is
            return true;
        });
        var setup = new LocalizationSetup(ravura.Object);

        // Must not throw although the path given can't be read as a file; the setup just stays
        // undone.
        setup.ApplyLastCacheLocalizationDataImmediate();

        Assert.False(setup.IsLocalizationDataSetup);
    }

    [Fact]
    public async Task A_question_for_texts_that_a_logout_cuts_off_is_no_error()
    {
        var ravura = StandIn<IRavura>.Create().On(
            nameof(IRavura.GetLocalizationData), _ => Task.FromResult(LocalizationDataResult.Cancelled()));

        Assert.False(await new LocalizationSetup(ravura.Object).FetchLocalization(autoApply: true));

        // Demands an empty log of any kind, so even a warning about the cancelled request would
        // fail the test.
        Assert.Empty(_app.Logged);
    }

    /// <summary>Wherever a method hands a fixed key to <see cref="Terms.Get"/>, the key is loaded right before the call.</summary>
    private static IEnumerable<string> FindKeysInCode()
    {
        // The length of both instructions looked for: one byte of opcode and a token of four
        // bytes.
        const int CALL_BYTES = 5;
        // The top byte of a metadata token names its table; this one marks a string literal.
        const int STRING_TOKEN = 0x70;
        const BindingFlags ALL =
            BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

        foreach (var module in new[] { typeof(Terms).Module, typeof(AppHost).Module })
        {
            var get = FindTokenOfGet(module);
            // Constructors are added because GetMethods leaves them out, and DeclaredOnly keeps
            // inherited methods from being read again for each derived type.
            var methods = module.GetTypes().SelectMany(type => type.GetMethods(ALL).Concat<MethodBase>(type.GetConstructors(ALL)));
            // Methods without a body, such as abstract ones, give null and are dropped by OfType.
            foreach (var code in methods.Select(method => method.GetMethodBody()?.GetILAsByteArray()).OfType<byte[]>())
            {
                // Tries each byte offset instead of decoding instructions. The bounds leave room
                // for the load before and the token after: with 10 bytes of code, 5 is the one
                // offset tried.
                for (var call = CALL_BYTES; call <= code.Length - CALL_BYTES; call++)
                {
                    if (code[call] != OpCodes.Callvirt.Value || BitConverter.ToInt32(code, call + 1) != get) continue;

                    // With a call at 25, the load has to begin at 20 and its token fills 21 to 24,
                    // so reading starts at 25 + 1 - 5 = 21. A key that is computed or comes from a
                    // variable has no such load and is passed over.
                    var token = BitConverter.ToInt32(code, call + 1 - CALL_BYTES);
                    if (code[call - CALL_BYTES] == OpCodes.Ldstr.Value && token >> 24 == STRING_TOKEN) yield return module.ResolveString(token);
                }
            }
        }
    }

    /// <summary>Modules name a method of another one by a reference of their own.</summary>
    private static unsafe int FindTokenOfGet(Module module)
    {
        // Looked up by name alone, which works as long as Get has a single public overload; a
        // second one would make this throw.
        var get = typeof(Terms).GetMethod(nameof(Terms.Get))!;
        // Inside the module that defines it, the method is called by its own token and no
        // reference is needed.
        if (module == get.Module) return get.MetadataToken;

        Assert.True(module.Assembly.TryGetRawMetadata(out var start, out var length));
        var reader = new MetadataReader(start, length);
        // Single throws if the module has no reference to Get or several, rather than letting the
        // search quietly find nothing.
        return MetadataTokens.GetToken(reader.MemberReferences.Single(handle =>
        {
            var member = reader.GetMemberReference(handle);
            // The kind is checked before the cast, which would throw for a parent that isn't a
            // type reference. The type is compared by its name without the namespace.
            return reader.StringComparer.Equals(member.Name, nameof(Terms.Get)) && member.Parent.Kind == HandleKind.TypeReference &&
                reader.StringComparer.Equals(reader.GetTypeReference((TypeReferenceHandle)member.Parent).Name, nameof(Terms));
        }));
    }

    private sealed class DeviceWithLanguage(string language) : DeviceInfo
    {
        public override CultureInfo Language { get; } = new(language);
    }
}
