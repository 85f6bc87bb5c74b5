/*
 * Loads TipsBank assets from XML in a temporary folder and checks how random tips are drawn. The
 * constructor builds a World over that folder before a test calls LoadBank, which writes an asset
 * and loads it through Resources by name.
 */
using Engine;
using Engine.Documents;
using Engine.Files;
using Models;

namespace Ravura.Tests.Records;

public sealed class TipsBankTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("tips-").FullName;
    private readonly World _world;

    static TipsBankTests() => DocumentClasses.Register(typeof(TipsBank).Assembly);

    public TipsBankTests() => _world = new World(new WorldSettings(_folder, _folder, new FixedTimeSource(1)));

    [Fact]
    public void No_tip_comes_twice_in_a_row()
    {
        var bank = LoadBank("one", "two", "three");

        // Putting the bank's first tip in front makes the check cover the first draw too: a fresh
        // bank may not open with "one".
        var shown = Enumerable.Range(0, 200).Select(_ => bank.GetRandomTip()).Prepend("one").ToArray();

        Assert.All(shown.Zip(shown.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Equal(3, shown.Distinct().Count());
    }

    [Fact]
    public void A_bank_with_one_tip_or_none_gives_what_it_has()
    {
        var bank = LoadBank("only");

        Assert.Equal(["only", "only"], [bank.GetRandomTip(), bank.GetRandomTip()]);
        Assert.Equal("", LoadBank().GetRandomTip());
    }

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private TipsBank LoadBank(params string[] tips)
    {
        // The count in the name keeps the banks of one test apart: one tip gives Tips1, none gives
        // Tips0.
        var name = $"Tips{tips.Length}";
        var folder = Directory.CreateDirectory(Path.Combine(_folder, "app/resources")).FullName;
        var items = string.Concat(tips.Select(tip => $"<item>{tip}</item>"));
        File.WriteAllText(Path.Combine(folder, $"{name}.xml"), $"<asset is=\"TipsBank\"><set field=\"tips\">{items}</set></asset>");
        return Resources.Load<TipsBank>(name);
    }
}
