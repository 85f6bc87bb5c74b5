using System.Xml.Linq;
using Engine;
using Engine.Documents;
using Engine.Files;
using UIManaging.Localization;

namespace Kavomi.Tests.App;

public sealed class TextTests : IDisposable
{
    private readonly AppWorld _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Every_text_that_the_program_asks_for_has_been_written()
    {
        foreach (var type in typeof(LocalizedTexts).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(LocalizedTexts)) && !type.IsAbstract))
        {
            var texts = Activator.CreateInstance(type);
            foreach (var property in type.GetProperties().Where(property => property.PropertyType == typeof(string))) property.GetValue(texts);
        }

        var inDocuments = new[] { "app/scenes", "app/templates" }.SelectMany(DocumentStore.AllPaths)
            .SelectMany(path => XDocument.Load(ContentFolder.PathOf(path + ".xml")).Descendants())
            .SelectMany(element => element.Attributes())
            .Where(attribute => attribute.Name.LocalName == "term" || attribute.Name.LocalName.EndsWith("-term"));
        foreach (var term in inDocuments) Terms.Current.Get(term.Value);

        Assert.Empty(_app.Logged.Where(entry => entry.Kind == LogKind.Warning).Select(entry => entry.Text));
    }

    [Fact]
    public void No_translation_is_missing()
    {
        var rows = Csv.Read(File.ReadAllText(ContentFolder.PathOf("texts/terms.csv")));

        Assert.Empty(rows.Where(row => row.Skip(2).Contains("")).Select(row => row[0]));
    }

    [Fact]
    public void The_servers_table_adds_texts_and_changes_none()
    {
        Terms.Current.Merge("key,eng\nDATE_TIME_JUST_NOW,Soon\nBRAND_NEW,\"Hello, you\"");

        Assert.Equal("Just now", new DateTimeLocalization().JustNow);
        Assert.Equal("Hello, you", Terms.Current.Get("BRAND_NEW"));
    }
}
