/*
 * Checks that one program runs per folder and that later starts reach it. Begin returns an
 * instance to the first caller, hands its link over and returns null while that one listens, and
 * waits while it is closing.
 */
using AppStart;

namespace Kavomi.Tests.App;

public sealed class SingleInstanceTests : IDisposable
{
    private const string LINK = "https://kavomi.example/@robin";

    /// <summary>
    /// A new folder per test keeps the instances of different tests apart.
    /// </summary>
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("single-instance");

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void A_second_start_hands_its_link_to_the_first_each_time()
    {
        var links = new List<string?>();
        using var first = SingleInstance.Begin(_folder.FullName, link: null)!;
        first.Listen(links.Add);

        Assert.Null(SingleInstance.Begin(_folder.FullName, LINK));
        // A start without a link is still announced, as null, so the first program hears of both
        // starts in order.
        Assert.Null(SingleInstance.Begin(_folder.FullName, link: null));
        Assert.Equal([LINK, null], links);
    }

    [Fact]
    public void Whoever_starts_while_the_program_closes_gets_a_new_one()
    {
        var first = SingleInstance.Begin(_folder.FullName, link: null)!;
        first.Listen(_ => { });
        // No longer listens but still holds its place until Dispose, so the next Begin can neither
        // hand over its link nor start.
        first.StopListening();

        SingleInstance? second = null;
        // Begin blocks here, so it needs a thread of its own; the test has to go on to dispose the
        // first instance.
        var start = new Thread(() => second = SingleInstance.Begin(_folder.FullName, LINK));
        start.Start();
        var others = Enumerable.Range(0, 500).Select(number => _folder.CreateSubdirectory($"{number}").FullName);
        foreach (var folder in others) SingleInstance.Begin(folder, LINK)!.Dispose();
        Assert.True(start.IsAlive); // though hundreds that began later have been open
        first.Dispose();

        start.Join();
        Assert.NotNull(second);
        second.Dispose();
    }
}
