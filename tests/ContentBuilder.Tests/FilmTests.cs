using System.Globalization;
using System.Xml.Linq;
using Engine;

namespace ContentBuilder.Tests;

public class FilmTests
{
    public static TheoryData<string> Films =>
        [.. Directory.EnumerateFiles(Sample.PathOf("films"), "*.xml").Select(file => Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal)];

    [Theory]
    [MemberData(nameof(Films))]
    public void A_film_names_only_what_is_there_and_its_shots_last_as_long_as_it_does(string name)
    {
        var film = XDocument.Load(Sample.PathOf($"films/{name}.xml")).Descendants("film").Single();

        Assert.All(FilesOf(film), file => Assert.True(File.Exists(Path.Combine(WorldSettings.FindContent(), "files", file)), $"{file} is missing"));
        Assert.Equal(Number(film, "beats"), film.Elements("shot").Sum(shot => Number(shot, "beats")), 0.1);
    }

    private static IEnumerable<string> FilesOf(XElement film)
    {
        yield return $"SetLocationBundle/{film.Attribute("place")!.Value}/MainFile.bundle";
        yield return $"Song/{film.Attribute("song")!.Value}/MainFile.ogg";
        if (film.Attribute("filter") is { } filter) yield return $"CameraFilterVariant/{filter.Value}/MainFile.bundle";
        if (film.Attribute("effect") is { } effect) yield return $"Vfx/{effect.Value}/MainFile.bundle";
        foreach (var actor in film.Elements("actor"))
        {
            yield return $"Character/{actor.Attribute("character")!.Value}/Thumbnail_512x512.png";
            foreach (var move in actor.Attribute("moves")!.Value.Split(' ')) yield return $"BodyAnimation/{move}/MainFile.bundle";
        }
    }

    private static double Number(XElement element, string attribute) => double.Parse(element.Attribute(attribute)!.Value, CultureInfo.InvariantCulture);
}
