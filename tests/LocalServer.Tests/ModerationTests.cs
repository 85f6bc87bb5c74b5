using LocalServer.Safety;
using LocalServer.World;

namespace LocalServer.Tests;

public class ModerationTests
{
    private static readonly ServerSettings SETTINGS = new();
    private static readonly WorldFolder CONTENT = new(SETTINGS);
    private static readonly Moderation MODERATION = new(
        SETTINGS, new WorldTables(CONTENT, new WorldFiles(CONTENT, new FileVersions(SETTINGS))));

    [Theory]
    [InlineData("Je suis en retard de 5 minutes")]
    [InlineData("J'adore ta salopette")]
    [InlineData("Hola Kike, dale un beso a Kike")]
    [InlineData("They were sniggering at my niggardly tip")]
    [InlineData("Spick, spic and span")]
    [InlineData("Heute gibt es Pute. Wo ist die Tischlampe?")]
    [InlineData("Die Duschlampe flackert wie die Buschlampe")]
    [InlineData("So eine Schlamperei, ich verschlampe alles")]
    [InlineData("Churros con porras, ¿hacemos una porra?")]
    [InlineData("O puto foi à escola com os putos do bairro")]
    [InlineData("Aquele puto dança bem. Quando era puto, adorava caralhotas")]
    [InlineData("My shit tzu eats faggots and peas")]
    [InlineData("Scunthorpe_99")]
    public void Everyday_words_of_all_languages_are_friendly(string text) => Assert.True(MODERATION.Passes(text));

    [Theory]
    [InlineData("you retard")]
    [InlineData("He's a kike")]
    [InlineData("fils de pute")]
    [InlineData("Quelle SALOPE !")]
    [InlineData("grossesalope93")]
    [InlineData("du Schlampe")]
    [InlineData("Dorfschlampe")]
    [InlineData("ich ficke dich")]
    [InlineData("thisnigger")]
    [InlineData("que porra é essa")]
    [InlineData("eres un puto")]
    [InlineData("SHIT_99")]
    [InlineData("theFuckers")]
    public void Insults_are_refused_in_small_disguises_too(string text) => Assert.False(MODERATION.Passes(text));
}
